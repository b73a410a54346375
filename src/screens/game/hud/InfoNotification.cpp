/*
 * Picks the hints for the present phase and shows them one after another in a ticker that slides
 * in and out. OnUpdateState chooses the texts even while the line is hidden, so it has something
 * to show once it comes in. Step moves on by time and a tap does so at once, both through
 * IncrementIndex.
 */
#include "screens/game/hud/InfoNotification.h"
#include "core/settings/Settings.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/controls/Button.h"
#include "match/GameManager.h"
#include "ui/elements/UICopy.h"
#include "ui/widgets/Ticker.h"

static InfoNotification::Infos Hints(GameControl::eMode mode, bool hasFreeLand)
{
    auto texts = [](std::initializer_list<const char*> keys) {
        InfoNotification::Infos infos;
        for (const char* key : keys) infos.emplace_back(UICopy::Row(key)->copy());
        return infos;
    };
    using enum GameControl::eMode;
    switch (mode) {
    case claim:
        return texts({hasFreeLand ? "ui_game_header_info_claim_1" : "ui_game_header_info_claim_2"});
    case deploy:
        return texts({"ui_game_header_info_draft"});
    case combat:
        return texts({"ui_game_header_info_attack_1", "ui_game_header_info_attack_2", "ui_game_header_info_attack_3"});
    case fortify:
        return texts({"ui_game_header_info_fortify_1", "ui_game_header_info_fortify_2"});
    case capitalSelect:
        return texts({"ui_game_header_info_capital"});
    }
    return {};
}

void InfoNotification::Initialize()
{
    _infoTicker = *Self().Find("text")->Get<Ticker>();
    // Starts moved by its own height, the same place that HideInfoNotification slides it to.
    rectTransform().SetAnchoredY(rectTransform().Height());
    _clicked = Self().Get<Button>()->Clicked.Add([this] { IncrementIndex(); });
}

void InfoNotification::ShowInfoNotification()
{
    // The setting is asked first, so with hints turned off the flag stays false and a later call
    // can still bring the line in.
    if (!::Settings::TurnInfoNotifications() || std::exchange(_infoEnabled, true)) return;
    Slide(0);
}

void InfoNotification::HideInfoNotification()
{
    if (std::exchange(_infoEnabled, false)) Slide(rectTransform().Height());
}

void InfoNotification::Slide(float y)
{
    _slide.Kill();
    _slide = Tween::AnchoredY(rectTransform(), y, 0.2);
}

// The hints of longer phases go on over refreshes.
void InfoNotification::OnUpdateState()
{
    const GameControl* game = GameManager::game();
    if (!game) return;
    const eMode mode = game->mode();
    const bool isLong = mode == eMode::combat || mode == eMode::fortify;
    // Without this each refresh during an attack would begin again at the first hint.
    if (isLong && _currentInfoMode == mode) return;
    _currentInfoMode = mode;
    Infos infos = Hints(mode, game->countEmptyCountries() > 0);
    // Short phases compare the texts, because the claim hint changes within its phase once no free
    // land is left.
    if (isLong || infos != _displayInfo) SetInfos(infos);
}

void InfoNotification::SetInfos(const Infos& infos)
{
    _displayInfo = infos;
    // Stands on the last hint so that the next step wraps to the first: with three hints 2 becomes
    // 0. With no hints the index wraps round, but IncrementIndex returns before using it.
    _index = _displayInfo.size() - 1;
    IncrementIndex();
}

void InfoNotification::IncrementIndex()
{
    _displayTimer = 0;
    if (_displayInfo.empty()) return;
    _index = (_index + 1) % _displayInfo.size();
    _infoTicker->SetText(_displayInfo[_index], true);
}

void InfoNotification::Step()
{
    if (!_infoEnabled) return;
    _displayTimer += Clock::GameDelta();
    if (_displayTimer > displayInterval) IncrementIndex();
}
