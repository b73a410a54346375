#pragma once
#include <string_view>
#include <vector>

// What a folder of src/screens/ brings to the program. Its <Name>Folder.cpp tells it.
struct ScreenFolder {
    void (*registerClasses)() = nullptr;   // its screens and their parts, for layouts
    std::vector<std::string_view> screens; // their layouts
    std::vector<std::string_view> dialogs; // layouts of what lies above all screens, from the farthest to the nearest
};

namespace ScreenFolders {
ScreenFolder Menus();
ScreenFolder Setup();
ScreenFolder Lobby();
ScreenFolder Game();
ScreenFolder Account();
ScreenFolder Friends();
ScreenFolder Settings();
ScreenFolder Profile();
ScreenFolder News();
ScreenFolder Help();
ScreenFolder Store();

const std::vector<ScreenFolder>& All();
void Register(); // the classes of all of them, once, at start-up
} // namespace ScreenFolders
