#pragma once
#include "ui/focus/HoverGlow.h"
#include "ui/focus/HoverSelectable.h"
#include <map>
#include <string>
#include <vector>

class BaseCore;
class BaseScreen;
class GenericButton;
class ScrollView;
class Territory;

// The controls that a tray, popup or dialog took the focus from, to give it back.
struct HoverFreezeLayer {
    HoverFreezeLayer(std::string key, Object* lastSelected, std::vector<Ref<Selectable>> listSelectable);
    std::string key;
    bool isOver = false; // but what lies above it isn't yet
    Ref<Object> lastSelected;
    std::vector<Ref<Selectable>> listSelectable, listAll;
};

// The focus on one screen: puts it, remembers where it was, repairs it, and on TVs freezes what lies below a dialog.
class HoverManager {
public:
    enum class ScrollFocus { Auto = 0, Yes = 1, No = 2 };

    explicit HoverManager(BaseCore& ui);

    void Enter();
    void Exit();
    void Update();   // each frame on TVs
    void FindBack(); // each frame elsewhere: keys stay on what can be reached

    void SetFocus(); // on the first control
    void SetFocus(Selectable* selectable, ScrollFocus scroll = ScrollFocus::Auto);
    void SetFocus(HoverSelectable* hover);
    void SetFocus(GenericButton* button);
    void ClearFocus();
    static bool IsFocused(const Selectable* selectable);
    HoverSelectable* CurrentSelected() const { return _currentSelected.Get(); }
    void SetCurrentSelected(HoverSelectable* hover) { _currentSelected = hover; }
    HoverGlow& Glow() { return _glow; }

    Selectable* selectableLastActive() const; // the newest that can still be seen
    void SetSelectableLastActive(Selectable* selectable);
    Selectable* selectableLast() const; // the newest, if it can be seen

    // The nearest control, by places on a screen of 1280 x 720.
    Selectable* GetCloseSelectable(const glm::vec3& worldPoint) const;
    Selectable* GetCloseSelectable(glm::vec2 screenPoint) const;
    static glm::vec2 GetScreenPos(const glm::vec3& worldPoint); // of a control
    static glm::vec2 GetScreenPos(const Territory& land);       // as the main camera sees it

    // On TVs: switches all controls off, but for what opens now, until the same key switches them on. Layers end in
    // reverse order: one that is over below others ends with them.
    void EnableFreeze(std::string_view key, const Object* opening = nullptr);
    void DisableFreeze(std::string_view key);
    void DisableFreezeAll();
    int CountFreezeLayers() const { return int(_freezeLayers.size()); }

    // On TVs: the view that keeps the focused control in sight.
    void AddAutoScroll(ScrollView* view, float verticalOffset, float horizontalOffset, float minClampOffset,
                       float maxClampOffset);
    // The same for a page or strip that begins at its top or left and never leaves its ends.
    void AddAutoScroll(ScrollView& view);
    void SetScroll(Selectable* selectable);
    static bool AutoScrollPaused() { return _autoScrollPaused; } // for all screens
    static void SetAutoScrollPaused(bool paused) { _autoScrollPaused = paused; }

    static void ResetForObject(Object& object); // no focus look on anything there
    static void SetGameScreenBackgroundButtonVisible(bool visible);

private:
    BaseScreen& Screen() const;
    void RepairFocus();
    void ShowFocus();
    bool IsContinue(const std::string& key, double delay);
    void AutoScroll();
    HoverFreezeLayer* FindFreeze(std::string_view key);
    void RestoreFocus(const HoverFreezeLayer& layer);

    static bool _autoScrollPaused;
    BaseCore& _ui;
    std::vector<Ref<HoverSelectable>> _listHovers;
    Ref<HoverSelectable> _currentSelected;
    HoverGlow _glow;
    std::vector<HoverFreezeLayer> _freezeLayers;
    std::map<std::string, double> _timesContinueCheck;
    std::vector<Ref<Selectable>> _selectableLast;
    Ref<ScrollView> _scrollRect;
    bool _keepsEnds = false;
    Ref<Selectable> _scrollItem;
    float _verticalScrollOffset = 0, _horizontalScrollOffset = 0, _minClampOffset = 0, _maxClampOffset = 0;
};
