#include "ui/focus/HoverManager.h"
#include "core/device/Platform.h"
#include "core/values/ArrayUtil.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Input.h"
#include "engine/controls/ScrollView.h"
#include "match/board/Territory.h"
#include "ui/focus/HoverToggle.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include <algorithm>
#include <optional>

bool HoverManager::_autoScrollPaused = false;

namespace {
constexpr glm::vec2 referenceScreen(1280, 720);
constexpr double firstCheckAfter = 0.3;

HoverSelectable* RecordOf(Selectable& control)
{
    if (auto* button = control.Self().Get<HoverButton>()) return &button->hover();
    if (auto* toggle = control.Self().Get<HoverToggle>()) return &toggle->hover();
    return nullptr;
}

bool IsSeen(const Selectable* control)
{
    return control && control->Self().IsActiveInTree();
}

bool IsNavigable(const Selectable& control)
{
    return control.GetNavigation().mode != Navigation::Mode::None;
}

bool IsPartOf(const Object* object, const Object& whole)
{
    while (object && object != &whole) object = object->Parent();
    return object;
}

bool IsDirectionPressed()
{
    if (Input::Axis("Horizontal") != 0 || Input::Axis("Vertical") != 0) return true;
    return std::ranges::any_of(std::array{KeyCode::Left, KeyCode::Right, KeyCode::Up, KeyCode::Down},
                               [](KeyCode key) { return Input::IsPressed(key); });
}
} // namespace

HoverFreezeLayer::HoverFreezeLayer(std::string key, Object* lastSelected, std::vector<Ref<Selectable>> list)
    : key(std::move(key)), lastSelected(lastSelected), listSelectable(std::move(list))
{
    for (const Ref<Selectable>& control : listSelectable)
        if (!ArrayUtil::Contains(listAll, control)) listAll.push_back(control);
}

HoverManager::HoverManager(BaseCore& ui) : _ui(ui) {}

BaseScreen& HoverManager::Screen() const
{
    return static_cast<BaseScreen&>(_ui);
}

void HoverManager::Enter()
{
    if (!Platform::isTvOS()) return;
    DisableFreezeAll();
    _glow.Enter();
    _listHovers.clear();
    for (Selectable* control : _ui.Self().GetBelow<Selectable>())
        if (HoverSelectable* hover = RecordOf(*control)) _listHovers.emplace_back(*hover);
}

void HoverManager::Exit()
{
    if (!Platform::isTvOS()) return;
    DisableFreezeAll();
    _glow.Exit();
    for (const Ref<HoverSelectable>& hover : _listHovers)
        if (hover) hover->Reset();
}

void HoverManager::Update()
{
    RepairFocus();
    ShowFocus();
    if (_currentSelected) _currentSelected->Update();
    _glow.Format(false);
    _glow.Format(true);
    AutoScroll();
}

void HoverManager::SetFocus()
{
    if (!Screen().IsActive()) return;
    for (Selectable* control : _ui.Self().GetBelow<Selectable>())
        if (IsSeen(control) && IsNavigable(*control)) return SetFocus(control, ScrollFocus::Auto);
}

void HoverManager::SetFocus(Selectable* selectable, ScrollFocus scroll)
{
    if (!selectable || !Screen().IsActive()) return;
    const OverlayScreen* overlay = UIManager::overlay();
    if (Platform::isTvOS() && overlay && overlay->IsCovered(selectable->Self()))
        return SetSelectableLastActive(selectable); // it has to wait for the dialog
    if (EventSystem::Selected() != &selectable->Self()) {
        selectable->SetEnabled(true); // a freeze may have switched it off
        EventSystem::Select(&selectable->Self());
    }
    SetSelectableLastActive(selectable);
    bool isInView = scroll == ScrollFocus::Auto && _scrollRect && _scrollRect->Content() &&
                    IsPartOf(&selectable->Self(), _scrollRect->Content()->Self());
    if (scroll == ScrollFocus::Yes || isInView) SetScroll(selectable);
}

void HoverManager::SetFocus(HoverSelectable* hover)
{
    if (hover && Screen().IsActive())
        SetFocus(hover->selectable.Get(), hover->canTriggerAutoscroll ? ScrollFocus::Yes : ScrollFocus::No);
}

void HoverManager::SetFocus(GenericButton* button)
{
    if (button && button->Button()) SetFocus(&button->Button()->hover());
}

void HoverManager::ClearFocus()
{
    if (_currentSelected) _currentSelected->SetFocus(false, false);
}

bool HoverManager::IsFocused(const Selectable* selectable)
{
    return selectable && selectable->IsSelected();
}

Selectable* HoverManager::selectableLastActive() const
{
    for (auto entry = _selectableLast.rbegin(); entry != _selectableLast.rend(); ++entry)
        if (IsSeen(entry->Get())) return entry->Get();
    return nullptr;
}

void HoverManager::SetSelectableLastActive(Selectable* selectable)
{
    if (selectable == selectableLastActive()) return;
    std::erase_if(_selectableLast, [](const Ref<Selectable>& entry) { return !entry; });
    _selectableLast.emplace_back(selectable);
}

Selectable* HoverManager::selectableLast() const
{
    return !_selectableLast.empty() && IsSeen(_selectableLast.back().Get()) ? _selectableLast.back().Get() : nullptr;
}

glm::vec2 HoverManager::GetScreenPos(const glm::vec3& worldPoint)
{
    return UIManager::WorldToViewportPosition(worldPoint) * referenceScreen;
}

glm::vec2 HoverManager::GetScreenPos(const Territory& land)
{
    const Camera* camera = UIManager::MainCamera();
    return camera ? glm::vec2(camera->ToViewport(land.StartPosition())) * referenceScreen : glm::vec2(0);
}

Selectable* HoverManager::GetCloseSelectable(const glm::vec3& worldPoint) const
{
    return GetCloseSelectable(GetScreenPos(worldPoint));
}

Selectable* HoverManager::GetCloseSelectable(glm::vec2 screenPoint) const
{
    Selectable* nearest = nullptr;
    float shortest = 0;
    for (Selectable* control : _ui.Self().GetBelow<Selectable>()) {
        if (!control->IsEnabled() || !IsNavigable(*control)) continue;
        float distance = glm::distance(screenPoint, GetScreenPos(control->Self().Position()));
        if (nearest && distance >= shortest) continue; // on equal distance the first wins
        nearest = control;
        shortest = distance;
    }
    return nearest;
}

HoverFreezeLayer* HoverManager::FindFreeze(std::string_view key)
{
    auto found = std::ranges::find(_freezeLayers, key, &HoverFreezeLayer::key);
    return found == _freezeLayers.end() ? nullptr : &*found;
}

void HoverManager::EnableFreeze(std::string_view key, const Object* opening)
{
    if (!Platform::isTvOS()) return;
    if (HoverFreezeLayer* layer = FindFreeze(key)) { // a popup in place of another
        layer->isOver = false;
        return;
    }
    std::vector<Selectable*> controls = _ui.Self().GetBelow<Selectable>();
    if (OverlayScreen* overlay = UIManager::overlay()) {
        std::vector<Selectable*> beside = {overlay->BtnBack(), overlay->BtnNext()};
        for (const Ref<BaseModule>& module : overlay->Modules())
            if (auto* dialog = dynamic_cast<OverlayModule*>(module.Get())) beside.push_back(dialog->ScreenButton());
        std::ranges::copy_if(beside, std::back_inserter(controls), IsSeen);
    }
    std::vector<Ref<Selectable>> frozen;
    for (Selectable* control : controls) {
        if (!control->IsEnabled() || (opening && IsPartOf(&control->Self(), *opening))) continue;
        if (Screen().IsNeverFrozen(*control)) continue;
        control->SetEnabled(false);
        frozen.emplace_back(*control);
    }
    _freezeLayers.emplace_back(std::string(key), EventSystem::Selected(), std::move(frozen));
}

void HoverManager::DisableFreeze(std::string_view key)
{
    HoverFreezeLayer* over = Platform::isTvOS() ? FindFreeze(key) : nullptr;
    if (!over) return;
    over->isOver = true;
    std::optional<HoverFreezeLayer> lowest;
    while (!_freezeLayers.empty() && _freezeLayers.back().isOver) {
        lowest = std::move(_freezeLayers.back());
        _freezeLayers.pop_back();
        for (const Ref<Selectable>& control : lowest->listSelectable)
            if (control) control->SetEnabled(true);
    }
    if (lowest) RestoreFocus(*lowest);
}

void HoverManager::RestoreFocus(const HoverFreezeLayer& layer)
{
    if (!UIManager::current) return;
    HoverManager& current = *UIManager::current->hoverManager;
    if (!layer.lastSelected) return current.SetFocus();
    if (layer.lastSelected->IsActiveInTree()) return EventSystem::Select(layer.lastSelected.Get());
    Selectable* next = current.Screen().FocusInsteadOf(*layer.lastSelected);
    if (!IsSeen(next)) {
        auto seen = std::ranges::find_if(layer.listSelectable, [](const auto& one) { return IsSeen(one.Get()); });
        next = seen == layer.listSelectable.end() ? nullptr : seen->Get();
    }
    current.SetFocus(next, ScrollFocus::Auto);
}

void HoverManager::DisableFreezeAll()
{
    if (!Platform::isTvOS()) return;
    for (const HoverFreezeLayer& layer : _freezeLayers)
        for (const Ref<Selectable>& control : layer.listAll)
            if (control) control->SetEnabled(true);
    _freezeLayers.clear();
}

// Other code moves the selection too, and what has the focus can vanish.
void HoverManager::RepairFocus()
{
    Selectable* lastActive = selectableLastActive();
    if (!lastActive) return;
    Object* selected = EventSystem::Selected();
    bool isSeen = selected && selected->IsActiveInTree();
    if (IsDirectionPressed() && !isSeen) return SetFocus(lastActive, ScrollFocus::No);
    if (isSeen && selected != &lastActive->Self() && selected->Get<Selectable>()) {
        if (IsContinue("manualFocusFix", firstCheckAfter)) SetFocus(selected->Get<Selectable>(), ScrollFocus::No);
    } else if (selected && !isSeen && IsContinue("notAvailable", firstCheckAfter)) {
        Log::Info("The focus leaves what can't be seen: " + selected->Name());
        SetFocus(lastActive, ScrollFocus::No);
    }
}

void HoverManager::FindBack()
{
    const auto isReachable = [this, overlay = UIManager::overlay()](const Object& control) {
        return Screen().IsReachable(control) && !(overlay && overlay->IsCovered(control));
    };
    Object* selected = EventSystem::Selected();
    bool isSeen = selected && selected->IsActiveInTree();
    if (isSeen && isReachable(*selected)) {
        if (auto* control = selected->Get<Selectable>()) SetSelectableLastActive(control);
    } else if (EventSystem::IsByKeys() && (selected || IsDirectionPressed())) {
        for (auto entry = _selectableLast.rbegin(); entry != _selectableLast.rend(); ++entry)
            if (IsSeen(entry->Get()) && isReachable((*entry)->Self())) return SetFocus(entry->Get(), ScrollFocus::No);
        SetFocus();
    }
}

// Trays and modules that come and go take every focus look away; what is still selected gets it back.
void HoverManager::ShowFocus()
{
    Object* selected = EventSystem::Selected();
    auto* control = selected && selected->IsActiveInTree() ? selected->Get<Selectable>() : nullptr;
    HoverSelectable* hover = control ? RecordOf(*control) : nullptr;
    if (hover && !hover->isFocused() && hover->hoverManager() == this) hover->SetFocus(true);
}

// A pause when first asked, so that a screen can settle.
bool HoverManager::IsContinue(const std::string& key, double delay)
{
    return Clock::Unscaled() - _timesContinueCheck.emplace(key, Clock::Unscaled()).first->second > delay;
}

void HoverManager::AddAutoScroll(ScrollView* view, float verticalOffset, float horizontalOffset, float minClampOffset,
                                 float maxClampOffset)
{
    if (!Platform::isTvOS()) return;
    _scrollRect = view;
    _keepsEnds = false;
    _verticalScrollOffset = verticalOffset;
    _horizontalScrollOffset = horizontalOffset;
    _minClampOffset = minClampOffset;
    _maxClampOffset = maxClampOffset;
}

void HoverManager::AddAutoScroll(ScrollView& view)
{
    constexpr float anywhere = 1e5f;
    AddAutoScroll(&view, 0, 0, -anywhere, anywhere);
    _keepsEnds = true;
}

void HoverManager::SetScroll(Selectable* selectable)
{
    if (Platform::isTvOS() && _scrollRect && selectable) _scrollItem = selectable;
}

void HoverManager::AutoScroll()
{
    if (_autoScrollPaused || !_scrollRect || !_scrollRect->Content() || !IsSeen(_scrollItem.Get())) return;
    Rectangle& content = *_scrollRect->Content();
    if (!IsPartOf(&_scrollItem->Self(), content.Self())) return;
    glm::vec2 item = _scrollItem->Place().CenterIn(content), size = content.Size(), pivot = content.Pivot();
    glm::vec2 position(content.Self().LocalPosition()), to = position;
    glm::bvec2 scrolls = _scrollRect->Directions();
    if (scrolls.x) {
        float middle = size.x * (pivot.x - 0.5f);
        to.x = std::min(_horizontalScrollOffset - item.x, _maxClampOffset + 0.5f * middle);
        to.x = std::max(to.x, _minClampOffset + 1.5f * middle);
        if (_keepsEnds) {
            const float now = content.AnchoredPosition().x, hidden = size.x - _scrollRect->Place().Width();
            to.x = position.x - now + Maths::Clamp(now + to.x - position.x, -std::max(0.0f, hidden), 0.0f);
        }
    }
    if (scrolls.y) {
        float middle = size.y * (0.5f - pivot.y);
        to.y = std::min(_verticalScrollOffset - item.y, _maxClampOffset + size.y - 0.5f * middle);
        to.y = std::max(to.y, _minClampOffset + 0.5f * middle);
        if (_keepsEnds) {
            const float now = content.AnchoredPosition().y, hidden = size.y - _scrollRect->Place().Height();
            to.y = position.y - now + Maths::Clamp(now + to.y - position.y, 0.0f, std::max(0.0f, hidden));
        }
    }
    _scrollRect->ScrollBy((to - position) * std::min(1.0f, 2 * float(Clock::Delta())));
}

void HoverManager::ResetForObject(Object& object)
{
    for (Selectable* control : object.GetBelow<Selectable>())
        if (HoverSelectable* hover = RecordOf(*control)) hover->Reset();
}

void HoverManager::SetGameScreenBackgroundButtonVisible(bool visible)
{
    BaseScreen* screen = UIManager::current.Get();
    OverlayScreen* overlay = UIManager::overlay();
    if (!screen || !overlay) return;
    screen->SetBackgroundButtonsVisible(visible);
    UIManager::SetUIObjectActive(overlay->HelpButton(), visible && screen->ShowsHelpButton());
}
