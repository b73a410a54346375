#pragma once
#include "assets/ZorvAddressable.h"
#include "engine/Component.h"
#include <vector>

// Shows all dice, pieces, frames or emotes beside each other, to look at them: --scene dice.
class LooksScene : public Component {
public:
    static bool Has(const std::string& kind);
    void Show(const std::string& kind);

private:
    Object& NewCell(float size);
    template <class Row> void ShowSolid(const Row& row, int setting);
    void ShowPicture(std::string_view address);

    Ref<Object> _grid;
    std::vector<std::shared_ptr<void>> _claims;
    float _cell = 0;
};
