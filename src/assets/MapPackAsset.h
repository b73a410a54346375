#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <utility>

class DMapPack;

// The showpiece of a map pack in the store.
class MapPackAsset : public Component {
public:
    void SetLook(std::shared_ptr<void> look)
    {
        _look = std::move(look);
    } // kept as long as copies live; a template sets it

    const DMapPack* Data() const { return _data; }
    void SetData(const DMapPack* mapPack)
    {
        _data = mapPack;
        Refresh();
    }
    void Refresh()
    {
        if (!std::exchange(*_initialized, true)) Initialize();
    }
    void Started() override { Refresh(); }

protected:
    virtual void Initialize() {} // once

private:
    std::shared_ptr<void> _look;
    const DMapPack* _data = nullptr;
    Fresh<bool> _initialized;
};
