#pragma once
#include <string_view>
#include <vector>

// What a folder of src/screens/ brings to the program. Its <Name>Room.cpp tells it.
struct ScreenRoom {
    void (*registerClasses)() = nullptr;   // its screens and their parts, for layouts
    std::vector<std::string_view> screens; // their layouts
    std::vector<std::string_view> dialogs; // layouts of what lies above all screens, from the farthest to the nearest
};

namespace Rooms {
ScreenRoom Menus();
ScreenRoom Setup();
ScreenRoom Lobby();
ScreenRoom Game();
ScreenRoom Account();
ScreenRoom Friends();
ScreenRoom Settings();
ScreenRoom Profile();
ScreenRoom News();
ScreenRoom Help();
ScreenRoom Store();

const std::vector<ScreenRoom>& All();
void Register(); // the classes of all rooms, once, at start-up
} // namespace Rooms
