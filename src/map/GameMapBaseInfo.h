#pragma once
#include "core/settings/Settings.h"
#include <memory>
#include <vector>

// What stands over a place of the board and follows the camera: the label of a territory or a continent.
class GameMapBaseInfo {
public:
    virtual ~GameMapBaseInfo() = default;
    virtual void Update() {} // to where its place is seen now
    virtual void SetVisible(bool isVisible) { _isVisible = isVisible; }

    bool MarkedForUpdate() const { return _markedForUpdate; }
    void MarkForUpdate() { _markedForUpdate = true; }
    void CheckForUpdate()
    {
        if (!_markedForUpdate) return;
        _markedForUpdate = false;
        Update();
    }

protected:
    bool _isVisible = true;

private:
    bool _markedForUpdate = false;
};

// The same for all labels of a kind.
class GameMapBaseInfoExtension {
public:
    template <class T> using Items = std::vector<std::unique_ptr<T>>;

    template <class T> static void MarkForUpdate(const Items<T>& items)
    {
        _lastTerritoryNames = Settings::territoryNames();
        for (const auto& item : items) item->MarkForUpdate();
    }
    template <class T> static void CheckForUpdate(const Items<T>& items)
    {
        for (const auto& item : items) item->CheckForUpdate();
    }
    template <class T> static void SetVisible(const Items<T>& items, bool isVisible)
    {
        for (const auto& item : items) item->SetVisible(isVisible);
    }

    static bool LastTerritoryNames() { return _lastTerritoryNames; } // the player wants to see names

private:
    static inline bool _lastTerritoryNames = true;
};
