#include "screens/game/cards/GameCards.h"
#include "assets/Image3D.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/CurrentLanguage.h"
#include "core/values/IntUtil.h"
#include "data/DTutorial.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "map/BoardModules.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/turns/GameControlCards.h"
#include "screens/game/GameScreen.h"
#include "screens/game/cards/GameCard.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/hud/GameFooterStatsButton.h"
#include "screens/game/hud/GameTimer.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/PlayerTroop.h"
#include "ui/elements/TitledText.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/Ticker.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
bool CanTrade()
{
    const GameControl* game = GameManager::game();
    return game && game->isDevicePlayer() && game->mode() == GameControl::eMode::deploy;
}

Player* Own()
{
    return GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
}
} // namespace

void GameCards::Init()
{
    GameModule::Init();
    _stage = Get<Rectangle>("stage");
    _hand = Get<Rectangle>("stage/hand");
    for (int i = 0; i < GameCardSelection::most; ++i)
        _matchSlots[std::size_t(i)] = Get("stage/panel/felt/slots")->Child(i).Get<Rectangle>();
    _tradeButton = Get<GenericButton>("stage/panel/result/trade");
    _noMatchImage = Get("stage/panel/result/noMatch");
    _notDeployImage = Get("stage/panel/result/notDeploy");
    _bonusTotalText = Get<Ticker>("stage/panel/result/total");
    _troop = Get<Image3D>("stage/panel/result/troop");
    _troop->Initialize("Game Cards Troop Piece");
    _ring = Get<Rectangle>("stage/panel/values/ring");
    _closeButton = Get<Button>("stage/panel/close");
    _tradeButton->Button()->Clicked.Add(*this, [this] { OnClickTrade(); });
    _closeButton->Clicked.Add(*this, [this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        OnClickClose();
    });
    Object& card = *Get("stage/hand/card");
    for (int i = 0; i < mostCards; ++i) {
        Object& view = i ? card.Clone(card.Parent()) : card;
        _cardlist.emplace_back(view.Get<GameCard>());
    }
    for (int i = 0; i < mostCards; ++i)
        _cardlist[std::size_t(i)]->Init(Screen(), i, [this](int place) { OnClickCard(place); });
}

void GameCards::Exit()
{
    GameModule::Exit();
    _fill.Kill();
    _close.Kill();
    ClearSelection();
}

void GameCards::RectChanged()
{
    if (_stage) Arrange();
}

// A narrow window has the set above, and its worth below it.
void GameCards::Arrange()
{
    constexpr float wide = 1100;
    const float width = Place().Width();
    if (width < 1 || width == _width) return;
    _width = width;
    const bool isWide = width >= wide;
    auto place = [&](const char* part, glm::vec2 wide, glm::vec2 narrow) {
        Get<Rectangle>(part)->SetAnchoredPosition(isWide ? wide : narrow);
    };
    Get<Rectangle>("stage/panel")->SetSize(isWide ? glm::vec2(1440, 400) : glm::vec2(776, 780));
    place("stage/panel", {0, 148}, {0, 117});
    place("stage/panel/felt", {0, 0}, {0, 190});
    place("stage/panel/values", {-547, 0}, {-190, -190});
    place("stage/panel/result", {547, 0}, {190, -190});
    _hand->SetAnchoredPosition({0, isWide ? -430 : -625});
    _stage->Self().SetLocalScale(glm::vec3(isWide ? std::min(1.18f, width / 1500) : width / 942));
    TransformCards(true);
}

void GameCards::OnOpenTray()
{
    constexpr double fillDelay = 0.75;
    GameScreen& screen = Screen();
    const MapThemeInfo* theme = MapDisplay::MapTheme();
    Player* player = Own();
    if (!theme || !player) return;
    if (BoardModules::units) BoardModules::units->CloseIfOptional(); // which clears title and header
    BoardModules::Screen().SetHeaderButtonsVisible(false);
    screen.CloseAllTrays(this);
    if (GameFooter* footer = screen.Footer()) {
        footer->StatsButton()->Close();
        footer->Close();
    }
    for (const Ref<GameCard>& card : _cardlist) card->SetBackground(theme->CardBackgroundSprite());
    GameControlCards& cards = GameManager::game()->cards();
    if (cards.IsForcedHere() && !player->HasFullHand()) return;

    GameModule::OnOpenTray();
    Arrange();
    cards.ResetLastTradeData();
    UIManager::overlay()->Title()->Open(
        true, UICopy::Row(cards.IsForcedHere() ? "ui_game_cards_titleForcedCardTrade" : "ui_game_cards_title"));
    GameData::audio().sfx_GameCardsAppear()->Play();
    const int troops = GetBonus(*player).cardTroops;
    if (!troops) ClearSelection();
    _total.clear();
    OnUpdateState();
    SetupBonus(*player, troops);
    ShowTroopOf(*player, *_troop);
    if (CanTrade()) _fill = Delay(*this, fillDelay, [this] { AutoFillCards(); });
    screen.hoverManager->SetFocus(_closeButton.Get());
    MatchHost::Popups().ShowTutorial("tutorial_cardsTray1");
}

void GameCards::OnCloseTray()
{
    GameModule::OnCloseTray();
    _fill.Kill();
    _close.Kill();
    GameScreen& screen = Screen();
    BoardModules::Screen().SetHeaderButtonsVisible(true);
    UIManager::overlay()->Title()->Close();
    if (GameChatSidebar* players = screen.ChatSidebar()) players->Open();
    if (GameFooter* footer = screen.Footer()) footer->Open();
    ClearSelection();
    if (GameControl* game = GameManager::game()) game->cards().RPCIfGotBonusTroops();
    TransformCards(true); // the panel that comes now refreshes the screen: here a battle would open below it
}

void GameCards::OnUpdateState()
{
    constexpr float leastTime = 1;
    const Player* player = Own();
    const GameTimer* timer = Screen().Timer();
    if (!player || !IsTrayOpen() || (timer && timer->timeRemaining() <= leastTime)) return;
    const bool isOther = player != _lastPlayer.Get();
    if (isOther) ClearSelection();
    _lastPlayer = const_cast<Player*>(player);
    for (int i = 0; i < mostCards; ++i) {
        GameCard& view = *_cardlist[std::size_t(i)];
        const bool isHeld = i < int(player->cards.size());
        view.Self().SetActive(isHeld);
        if (isHeld) view.SetCard(player->cards[std::size_t(i)], player);
    }
    TransformCards(isOther);
    _notDeployImage->SetActive(!CanTrade());
    if (CanTrade()) return OnCheckMatch();
    _tradeButton->Self().SetActive(false);
    _noMatchImage->SetActive(false);
    ShowTotal(*player, {});
    // In the other phases of one's own turn there is nobody to wait for.
    const DTutorial& rule = *GameData::tutorial().tutorial_territoryCardBonus();
    _notDeployImage->GetBelow<Label>(Inactive::Include)
        .front()
        ->SetText(GameManager::game()->isDevicePlayer()
                      ? TitledText(std::string(rule.copy())).body
                      : std::string(UICopy::Row("ui_game_cards_btnWrongTurn")->copy()));
}

GameCards::Bonus GameCards::GetBonus(const Player& player) const
{
    Bonus bonus;
    const std::vector<Card> cards = _cardsMatch.CardsOf(player.cards);
    if (!cards.empty())
        GameManager::game()->cards().CalculateCardTroops(bonus.cardTroops, bonus.bonusTroops, player, cards);
    return bonus;
}

void GameCards::OnCheckMatch()
{
    const Player* player = Own();
    if (!player) return;
    const Bonus bonus = GetBonus(*player);
    ShowTotal(*player, bonus);
    SetupBonus(*player, bonus.cardTroops);
    SetTradeButtonActive(bonus.cardTroops > 0);
}

// What exceeds the troop limit is struck through.
void GameCards::ShowTotal(const Player& player, const Bonus& bonus)
{
    const int total = bonus.cardTroops + bonus.bonusTroops, most = GameManager::game()->GetMaximumUnits(player);
    std::string text = fmt::format("+{}", total);
    if (most >= 0 && most < total + player.Units())
        text = fmt::format("<s>{}</s> +{}", text, std::max(0, most - player.Units()));
    if (std::exchange(_total, text) != text) _bonusTotalText->SetText(text, false);
}

void GameCards::SetTradeButtonActive(bool isAvailable)
{
    const bool hadFocus = HoverManager::IsFocused(_tradeButton->Button());
    _tradeButton->Self().SetActive(isAvailable);
    _noMatchImage->SetActive(!isAvailable);
    if (!Platform::isTvOS()) return;
    if (isAvailable)
        UIState()->hoverManager->SetFocus(_tradeButton->Button());
    else if (hadFocus)
        UIState()->hoverManager->SetFocus(_closeButton.Get());
}

void GameCards::SetupBonus(const Player& player, int cardTroops)
{
    const glm::vec4 color = player.PlayerColor().UI();
    for (const char* part : {"stage/panel/felt", "stage/panel/values/header", "stage/panel/values/ring/disc"})
        Get<Graphic>(part)->SetColor(color);
    Get<Label>("stage/panel/values/header/title")->OwnMaterial().SetOutline(0.5f, player.PlayerColor().FontOutline());
    _ring->Self().SetActive(false);
    Get("stage/panel/values/fixed")->SetActive(GameManager::isFixedCardValues);
    Get("stage/panel/values/progressive")->SetActive(!GameManager::isFixedCardValues);
    GameManager::isFixedCardValues ? ShowFixedValues(cardTroops) : ShowProgressiveValues();
}

void GameCards::ShowFixedValues(int cardTroops)
{
    const Object& rows = *Get("stage/panel/values/fixed");
    const MapThemeInfo* theme = MapDisplay::MapTheme();
    const std::vector<CardFigureAsset> figures = theme ? theme->CardFigureAssets() : std::vector<CardFigureAsset>();
    const auto& values = GameControlCards::fixedValues;
    for (int i = 0; i < int(values.size()); ++i) {
        const Object& row = rows.Child(i);
        row.Find("value")->Get<Label>()->SetText(IntUtil::ToString(values[std::size_t(i)]));
        if (i) {
            const CardFigureAsset* figure = std::size_t(i) <= figures.size() ? &figures[std::size_t(i) - 1] : nullptr;
            row.Find("label")->Get<Label>()->SetText(figure ? UICopy::Row(figure->name)->copy() : "?");
            row.Find("figure")->Get<Image>()->SetSprite(figure ? figure->sprite : "");
        }
        if (cardTroops != values[std::size_t(i)]) continue;
        _ring->Self().SetActive(true);
        _ring->SetAnchoredPosition(row.OwnRectangle()->AnchoredPosition());
    }
}

// The next values, the present one first and ringed. The last one holds for ever.
void GameCards::ShowProgressiveValues()
{
    const auto& values = Config::GetCardProgressiveSequence();
    std::size_t next =
        std::size_t(std::ranges::find(values, GameManager::game()->cards().CardBonus()) - values.begin());
    next = std::min(next, values.size() - 1);
    const Object& row = *Get("stage/panel/values/progressive/next");
    bool isLast = false;
    for (int i = 0; i < row.ChildCount(); ++i) {
        Object& value = row.Child(i);
        value.SetActive(!isLast);
        const std::size_t place = std::min(next + std::size_t(i), values.size() - 1);
        value.Find("value")->Get<Label>()->SetText(IntUtil::ToString(values[place]));
        isLast = isLast || place == values.size() - 1;
    }
}

void GameCards::TransformCards(bool doImmediate)
{
    constexpr float apart = 215, y = 188;
    const Player* player = Own();
    if (!player) return;
    const int held = std::min(int(player->cards.size()), mostCards);
    const int loose = held - int(_cardsMatch.Places().size());
    const float room = _width < 1100 ? 776 : 1500;
    const float scale = std::min(1.0f, room / (apart * float(std::max(loose, 1))));
    const glm::vec4 color = player->PlayerColor().UI();
    const GameCard* rewarded = nullptr; // the first chosen card whose land earns the bonus
    for (int place : _cardsMatch.Places()) {
        if (rewarded || place >= held) continue;
        if (GameControlCards::EarnsBonus(player->cards[std::size_t(place)], *player))
            rewarded = _cardlist[std::size_t(place)].Get();
    }
    int seen = 0;
    for (int i = 0; i < held; ++i) {
        GameCard& card = *_cardlist[std::size_t(i)];
        const int slot = _cardsMatch.SlotOf(i);
        card.SetChosen(slot >= 0);
        const Territory* territory = player->cards[std::size_t(i)].territory;
        const bool isOfHorde = territory && territory->IsOfHorde();
        if (slot >= 0) {
            const Rectangle& to = *_matchSlots[std::size_t(slot)];
            if (!isOfHorde) card.SetMarked(&card == rewarded ? color : glm::vec4(0.55f, 0.55f, 0.55f, 1));
            MoveCard(card, to.CenterIn(*_hand), to.Self().LocalEuler().z, 1, doImmediate);
        } else {
            const float x = scale * apart * (float(seen++) - float(loose - 1) / 2);
            if (!isOfHorde) card.SetMarked(color);
            MoveCard(card, {x, y}, 0, scale, doImmediate);
        }
    }
}

void GameCards::MoveCard(GameCard& card, glm::vec2 to, float turn, float scale, bool doImmediate)
{
    Rectangle& place = card.Place();
    Object& object = card.Self();
    if (doImmediate) {
        Tween::KillAll(object);
        place.SetAnchoredPosition(to);
        object.SetLocalEuler({0, 0, turn});
        object.SetLocalScale(glm::vec3(scale));
        return;
    }
    if (glm::distance(place.AnchoredPosition(), to) <= 1 && object.LocalScale().x == scale) return;
    Tween::KillAll(object);
    const DAnimationCurve& curve = *GameData::ani().tradeCards();
    TweenerExtentions::SetCurve(Tween::AnchoredPosition(place, to, curve.duration), curve, "xy");
    TweenerExtentions::SetCurve(Tween::Rotation(object, {0, 0, turn}, curve.duration), curve, "rotation");
    TweenerExtentions::SetCurve(Tween::Scale(object, scale, curve.duration), curve, "xy");
}

bool GameCards::AutoFillCards()
{
    const Player* player = Own();
    if (!player || !CardsMatch().empty()) return false;
    const std::vector<Card> best = GameManager::game()->cards().GetBestCardMatch(*player);
    if (best.empty()) return false;
    _cardsMatch.Choose(player->cards, best);
    GameData::audio().sfx_GameMoveCard()->Play();
    OnUpdateState();
    return true;
}

void GameCards::OnClickCard(int place)
{
    if (!CanTrade() || !IsTrayOpen()) return;
    if (_cardsMatch.Toggle(place)) GameData::audio().sfx_GameMoveCard()->Play();
    TransformCards(false);
    OnCheckMatch();
}

void GameCards::OnClickTrade()
{
    constexpr double closeDelay = 1;
    Player* player = Own();
    if (!CanTrade() || !player) return;
    const std::vector<Card> cards = _cardsMatch.CardsOf(player->cards);
    if (cards.empty()) return;
    GameControlCards& rules = GameManager::game()->cards();
    const Bonus bonus = GetBonus(*player);
    if (rules.IsForcedHere() && bonus.bonusTroops > 0 && !player->HasFullHand()) {
        MatchHost::Popups().ShowError("popup_gameDeployForcedCardTradingErrorOnTrade", {});
    } else {
        auto rewarded = std::ranges::find_if(
            cards, [player](const Card& card) { return GameControlCards::EarnsBonus(card, *player); });
        if (!rules.TradeCards(cards)) return;
        GameData::audio().sfx_GameTradeCards()->Play();
        ClearSelection();
        OverlayPopup& popup = *UIManager::overlay()->Popup();
        if (rewarded != cards.end())
            popup.Open(OverlayPopup::Type::Info, UICopy::Row("popup_gameTradeCardsSuccessBonus"),
                       {rewarded->territory->GetName(currentLanguage), IntUtil::ToString(bonus.cardTroops),
                        IntUtil::ToString(bonus.bonusTroops)});
        else
            popup.Open(OverlayPopup::Type::Info, UICopy::Row("popup_gameTradeCardsSuccess"),
                       {IntUtil::ToString(bonus.cardTroops + bonus.bonusTroops)});
        for (const char* achievement : {"a_card10", "a_card50", "a_card100"})
            MatchHost::Achievements().Increment(achievement);
        TransformCards(true);
        MatchHost::Screen().Refresh();
        MatchHost::Relay().RefreshState();
    }
    _close = Delay(*this, closeDelay, [this] { AutoClose(); });
}

void GameCards::AutoClose()
{
    const Player* player = Own();
    if (!player) return;
    const bool isForced = GameManager::game()->cards().IsForcedHere();
    const bool isDone = !player->HasFullHand();
    if (!(isForced && isDone) && AutoFillCards()) return;
    if (isDone) CloseTray();
}

bool GameCards::MustTrade() const
{
    const GameControl* game = GameManager::game();
    return game && game->cards().IsForcedHere() && game->player()->HasFullHand();
}

void GameCards::OnClickClose()
{
    if (MustTrade()) return MatchHost::Popups().ShowError("popup_gameDeployForcedCardTradingErrorOnClose", {});
    if (GameManager::game() && GameManager::game()->isDevicePlayer())
        GameData::audio().sfx_GameCardsDisappear()->Play();
    CloseTray();
}
