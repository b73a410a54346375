#pragma once
#include "engine/Component.h"
#include <utility>

class DMapPack;

// The showpiece of a map pack in the store.
class MapPackAsset : public Component {
public:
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
    const DMapPack* _data = nullptr;
    Fresh<bool> _initialized;
};
