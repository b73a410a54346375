/*
 * Offers names made by the server and sends the chosen one back. Opening clears the lists and asks
 * for a page; its records go to _listNames, and NextName shows them one at a time by passing four
 * row objects through three visible places. Ticking a row brings up the next button, which leads
 * through a confirming popup to Rename. _idxName marks the newest name shown, _orderedNames the
 * visible rows, and _isFetchingNames keeps presses and early fetches from overlapping a running
 * call.
 */
#include "screens/settings/SettingsProfileUpdateName.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "core/values/DictionaryUtil.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/text/Literal.h"
#include "screens/settings/SettingsProfileNameItem.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressToggleScale.h"
#include <algorithm>

namespace {
constexpr float rowDistance = 156;
constexpr int enoughNames = 50, namesAhead = 10;
constexpr int firstRepeated = 5; // after the last name it goes on with this one
constexpr double secondsBetweenTries = 2;
} // namespace

void SettingsProfileUpdateName::Init()
{
    BaseModule::Init();
    _randomButton = Get<HoverButton>("all/random");
    _randomizeIcon = Get("all/random/row/icon");
    _noNameSelected = Get("all/rows/waiting");
    _present = Get<Label>("all/now/name");
    for (std::size_t i = 0; i < _nameItems.size(); ++i) {
        _nameItems[i] = Get<SettingsProfileNameItem>("all/rows/name" + std::to_string(i + 1));
        _nameItems[i]->Toggle().SetGroup(Get<ToggleGroup>("all/rows"));
        // All rows report to one handler that redraws the four together, since choosing one name
        // can untick another.
        _nameItems[i]->Toggle().ValueChanged.Add(*this, [this](bool) { ToggleToggled(); });
    }
    _randomButton->Clicked.Add(*this, [this] { Randomise(); });
}

void SettingsProfileUpdateName::OnOpenModule()
{
    BaseModule::Enter();
    _present->SetText(Literal(Zorv::User().Account().Username()));
    UIManager::overlay()->Title()->Open(true, UICopy::Row("ui_settings_changeProfileName"));
    ResetScreen();
}

void SettingsProfileUpdateName::OnCloseModule()
{
    UIManager::current->SetNextButtonVisibility(false);
    UIManager::overlay()->Title()->Open(true, UICopy::Row("ui_settings_sub_screen_profile"));
    OnClosed.Raise();
}

// The names

void SettingsProfileUpdateName::ResetScreen()
{
    Clear();
    GetNames();
}

// _idxPage is left alone, so reopening the dialog goes on with the page after the last one
// received instead of starting over.
void SettingsProfileUpdateName::Clear()
{
    for (const auto& row : _nameItems) {
        Tween::KillAll(row->Self());
        row->SetName("");
        // Silent, so that ToggleToggled does not run for each row; ShowChoice then has to be
        // called by hand.
        row->Toggle().SetOnSilently(false);
        row->ShowChoice();
        row->Self().SetActive(false);
    }
    Tween::KillAll(*_noNameSelected);
    _noNameSelected->SetLocalScale(glm::vec3(1));
    UIManager::current->SetNextButtonVisibility(false);
    _orderedNames.clear();
    _listNames.clear();
    _fetchFailedFirstAttempt = false;
    _idxName = -1;
}

void SettingsProfileUpdateName::GetNames()
{
    _isFetchingNames = true;
    GameData::serverApi().NameReserve()->Call(
        [this](const DServerApi& item, int error) { OnPageReturned(item, error); }, Json::List{_idxPage});
}

void SettingsProfileUpdateName::OnPageReturned(const DServerApi& item, int error)
{
    _isFetchingNames = false;
    if (!IsModuleOpen()) return;
    const Json::List records = error == SUCCESS ? item.GetList("results") : Json::List();
    if (!records.empty()) {
        // Moves on only after a page with names, so a retry asks for the same page again.
        ++_idxPage;
        for (const Json& record : records)
            _listNames.push_back(
                {DictionaryUtil::Get<std::string>(record, "display"), DictionaryUtil::Get<int>(record, "firstID"),
                 DictionaryUtil::Get<int>(record, "lastID"), DictionaryUtil::Get<int>(record, "versionID")});
        // While no name is seen yet the first is shown without a press; later pages just wait in
        // the list.
        if (_idxName < 0) NextName();
        return;
    }
    const auto askAgain = [this](double delay) {
        Delay(*this, delay, [this] {
            // During the delay the dialog may have closed, or a press may have started a fetch of
            // its own.
            if (IsModuleOpen() && !_isFetchingNames) GetNames();
        });
    };
    // The flag flips each time: the first empty or failed answer sets it and retries after 0.1 s,
    // the second clears it and goes on below. While offline with no names the waits therefore
    // alternate: 0.1 s, 2 s, 0.1 s and so on.
    if (!std::exchange(_fetchFailedFirstAttempt, !_fetchFailedFirstAttempt)) return askAgain(0.1);
    if (error != SUCCESS) {
        if (_listNames.empty() && ZorvErrorCodeUtil::IsOffline(error))
            askAgain(secondsBetweenTries); // the compass turns
        return;
    }
    // Reached when the retry succeeds and yet holds no records.
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("error_serverFailedConnectDatabase"),
                                        {"-1"});
    Clear();
}

void SettingsProfileUpdateName::Randomise()
{
    // While a page is on its way a press brings no name, but the button still pauses.
    if (!_isFetchingNames) {
        GameData::audio().sfx_UiRefreshSpinButton()->Play();
        _fetchFailedFirstAttempt = false;
        if (_listNames.empty())
            GetNames();
        else
            NextName();
    }
    _randomButton->SetInteractable(false);
    Delay(*this, 0.15, [this] { _randomButton->SetInteractable(true); });
}

// The next one comes from below, the others move up, and the top one of three goes.
void SettingsProfileUpdateName::NextName()
{
    const DAnimationCurve& spin = *GameData::ani().nameRandomiseButton();
    Tween::KillAll(*_randomizeIcon);
    TweenerExtentions::SetCurve(Tween::Turn(*_randomizeIcon, {0, 0, -720}, spin.duration), spin, "rot");
    GameData::audio().sfx_UiZorvNameAppear()->Play();

    // With 20 names, index 19 is followed by 5. With five names or fewer, 5 lies past the end, so
    // nothing new appears until more are loaded.
    const int count = int(_listNames.size()), next = _idxName + 1 < count ? _idxName + 1 : firstRepeated;
    if (next >= count) return;
    // The waiting mark shrinks away with the first name; Clear gives it its scale back.
    if (_idxName < 0) {
        const DAnimationCurve& fade = *GameData::ani().trayClose();
        TweenerExtentions::SetCurve(Tween::Scale(*_noNameSelected, 0, spin.duration / 2), fade, "fade",
                                    spin.duration / 4);
    }
    _idxName = next;
    FetchMoreInTime();

    // Four rows share three places, so one is always free. It is picked before the top row leaves,
    // which lets that row finish shrinking instead of being reused at once.
    const auto spare = std::ranges::find_if(_nameItems, [this](const auto& row) {
        return std::ranges::find(_orderedNames, row.Get()) == _orderedNames.end();
    });
    if (_orderedNames.size() == 3) {
        SendAway(*_orderedNames.front());
        _orderedNames.erase(_orderedNames.begin());
    }
    _orderedNames.push_back(spare->Get());
    (*spare)->SetName(Literal(_listNames[std::size_t(next)].display));
    // Centres the rows around 0: three stand at 156, 0 and -156, two at 78 and -78, a single one
    // at 0.
    const float top = rowDistance * float(_orderedNames.size() - 1) / 2;
    for (std::size_t i = 0; i + 1 < _orderedNames.size(); ++i) MoveTo(*_orderedNames[i], top - rowDistance * float(i));
    (*spare)->Place().SetAnchoredPosition({0, -top});
    BringIn(**spare);
}

void SettingsProfileUpdateName::FetchMoreInTime()
{
    const int count = int(_listNames.size());
    // With 20 names it asks from index 10 on; with ten or fewer the first name shown already
    // triggers it. From 50 names on it asks no more.
    if (count < enoughNames && _idxName >= count - namesAhead && !_isFetchingNames && !Server::IsBusy()) GetNames();
}

void SettingsProfileUpdateName::BringIn(SettingsProfileNameItem& row)
{
    const DAnimationCurve& curve = *GameData::ani().nameButtonPopin();
    // The row may still be shrinking from SendAway, which switches it off when done.
    Tween::KillAll(row.Self());
    row.Self().SetActive(true);
    row.Self().SetLocalScale({0, 0, 1});
    TweenerExtentions::SetCurve(Tween::Scale(row.Self(), 1, curve.duration), curve, "scale", -curve.delay);
}

void SettingsProfileUpdateName::SendAway(SettingsProfileNameItem& row)
{
    const DAnimationCurve& curve = *GameData::ani().nameButtonPopOut();
    // Not silent: if the leaving name was the chosen one, ToggleToggled has to take the next
    // button away.
    row.Toggle().SetOn(false);
    Tween::KillAll(row.Self());
    TweenerExtentions::SetCurve(Tween::ScaleY(row.Self(), 0, curve.duration), curve, "scale").OnDone([&row] {
        row.Self().SetActive(false);
    });
}

void SettingsProfileUpdateName::MoveTo(SettingsProfileNameItem& row, float y)
{
    const DAnimationCurve& curve = *GameData::ani().nameButtonMoveUp();
    Tween::KillAll(row.Self());
    Tween::Scale(row.Self(), 1, 0.1); // it may still have been growing
    TweenerExtentions::SetCurve(Tween::AnchoredY(row.Place(), y, curve.duration), curve, "y", -curve.delay);
}

// The choice

SettingsProfileNameItem* SettingsProfileUpdateName::Chosen() const
{
    const auto chosen = std::ranges::find_if(_nameItems, [](const auto& row) { return row->Toggle().IsOn(); });
    return chosen == _nameItems.end() ? nullptr : chosen->Get();
}

void SettingsProfileUpdateName::ToggleToggled()
{
    for (const auto& row : _nameItems) row->ShowChoice();
    // The rows are redrawn in either case, but the sound and the next button belong to the open
    // dialog.
    if (!IsModuleOpen()) return;
    const bool isChosen = Chosen();
    if (isChosen) GameData::audio().sfx_UiZorvNameSelect()->Play();
    UIManager::current->SetNextButtonVisibility(isChosen);
}

void SettingsProfileUpdateName::OnNextButtonPressed()
{
    const SettingsProfileNameItem* row = Chosen();
    // Finds the record behind the row by its text. Both sides are in Literal form, because
    // NextName stored the name that way. With nothing chosen the test fails for every name and the
    // press does nothing.
    const auto name =
        std::ranges::find_if(_listNames, [row](const Name& one) { return row && Literal(one.display) == row->Name(); });
    if (name == _listNames.end()) return;
    // The callback holds its own copy of the record, because _listNames can grow or be cleared
    // while the popup waits.
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true,
                                        [this, name = *name](OverlayPopup::Response response) {
                                            if (response == OverlayPopup::Response::Confirm) Rename(name);
                                        },
                                        UICopy::Row("popup_zorv_name_change"),
                                        {Literal(Zorv::User().Account().Username()), Literal(name->display)});
}

void SettingsProfileUpdateName::Rename(const Name& name)
{
    constexpr std::string_view names[] = {"NameReserve"};
    // Ends a page fetch that may still be running, as its names are no longer needed.
    Server::AbortCurrentCall("Stop names being collected as leaving", names);
    UIManager::overlay()->Spinner()->Open(true, true, UICopy::Row("ui_createProfile_spinner_logIn"));
    Zorv::SetZorvName(name.firstID, name.lastID, name.versionID, [this](const DServerApi&, int error) {
        // Closed before the result is looked at, so an error does not leave the spinner up. The
        // dialog then stays open for another choice.
        UIManager::overlay()->Spinner()->Close();
        if (error != SUCCESS) return UIManager::current->HandleError(error);
        if (IsModuleOpen()) CloseModule();
    });
}
