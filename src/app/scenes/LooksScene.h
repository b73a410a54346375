#pragma once
#include "assets/ZorvAddressable.h"
#include "engine/scene/Component.h"
#include <vector>

// Shows all dice, pieces, frames or emotes beside each other, to look at them: --scene dice.
class LooksScene : public Component {
public:
    static std::vector<std::string_view> Kinds();
    void Show(const std::string& kind);

private:
    struct Kind {
        std::string_view name;
        float cell; // canvas units
        void (LooksScene::*show)();
    };
    static const Kind kinds[];

    void ShowDice();
    void ShowDiceThumbnails();
    void ShowPieces();
    void ShowMapPacks();
    void ShowAvatars();
    void ShowPortraits();
    void ShowFrames();
    void ShowEmotes();

    Object& NewCell();      // with an image
    Object& NewEmptyCell(); // whose image isn't seen
    template <class Row> void ShowSolid(const Row& row, int setting);
    template <class T> void Keep(ZorvAddressableHandle<T> claim);

    Ref<Object> _grid;
    std::vector<std::shared_ptr<void>> _claims;
    float _cell = 0;
};
