/*
 * Shows the cards that a player has got. Open fills up to five card objects, and Fly brings each
 * into the row and then on to the cards button, where CountOne raises the counter as it lands. The
 * movements and delays are kept in _tweens; Close kills them and hides the cards, which is why
 * Open begins with it. If the device's player hasn't seen the guide to cards yet, the guide
 * decides when the announcement ends.
 */
#include "screens/game/announcements/GameAnnouncementCards.h"
#include "core/values/IntUtil.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "map/GameMap.h"
#include "map/MapDisplay.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchPopups.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/cards/GameCard.h"
#include "screens/game/help/GameTutorial.h"
#include "screens/game/hud/GameFooter.h"
#include "ui/elements/UICopy.h"
#include "ui/widgets/DepressButtonScale.h"
#include <algorithm>
#include <fmt/format.h>

using eType = GameAnnouncementCall::eType;

void GameAnnouncementCards::Initialize()
{
    _cardTarget = Get<Rectangle>("Button");
    _cardStackImage = Get<Image>("Button/deck");
    _cardsCountLabel = Get<Label>("Button/badge/count");
    _cardsLargeCountLabel = Get<Label>("many");
    // The card in the scene serves as the first of the five and as the pattern for the others.
    // This must run once only, since a second run would add to the list again.
    Object& first = *Get("cards/card");
    _cardList.emplace_back(first.Get<GameCard>());
    while (int(_cardList.size()) < most) _cardList.emplace_back(first.Clone(first.Parent()).Get<GameCard>());
    for (int i = 0; i < most; ++i) _cardList[std::size_t(i)]->Init(Announcement().Screen(), i, false);
}

void GameAnnouncementCards::Open(const GameAnnouncementCall& call)
{
    Close();
    _hasTutorial = false;
    ShowText(call);
    PlaceTarget();
    // The row is laid out for count cards, but only shown of them fly. With 7 cards, all new, both
    // are 5 and the label still says +7; with 3 cards and a countCards of 2, two fly in a row made
    // for three.
    const int count = std::min(int(call.cards.size()), most), shown = std::min(call.countCards, count);
    _cardsLargeCountLabel->SetText(fmt::format("+{}", call.countCards));
    _cardsLargeCountLabel->Self().SetActive(true);
    // The new cards are in the player's hand already, so they are taken off first: a hand of 6
    // with 2 new ones starts at 4, and the two landings bring it back to 6. Without a player it
    // starts at 0.
    _count = (call.player ? int(call.player->cards.size()) : call.countCards) - call.countCards;
    _cardsCountLabel->SetText(IntUtil::ToString(_count));
    const MapThemeInfo* theme = MapDisplay::MapTheme();
    if (theme) _cardStackImage->SetSprite(theme->CardDeckSprite());
    for (int i = 0; i < shown; ++i) {
        GameCard& card = *_cardList[std::size_t(i)];
        card.Self().SetActive(true);
        if (theme) card.SetBackground(theme->CardBackgroundSprite());
        card.SetCard(call.cards[std::size_t(i)], call.player.Get());
        Fly(card, i, count, shown);
    }
    const GameControl* game = GameManager::game();
    GameMap* map = Announcement().Screen().Map();
    if (map->CardsEnabled() && game && !game->player()->isAi()) map->UpdateCards(game->devicePlayer());
    if (!call.player || !call.player->isDevice()) return;
    GameData::achievements().a_holdTerritoryCards9()->SetAchievementValue(int(call.player->cards.size()));
    // Must be known when Open returns, because the announcement then asks IsClosedByTutorial and
    // starts no timer if it is true. The guide comes after the same 2.25 seconds instead.
    _hasTutorial = !MatchHost::Popups().HasSeenTutorial("tutorial_territoryCardReceived");
    if (_hasTutorial) _tweens.push_back(Delay(*this, Duration(), [this] { Explain(); }));
}

// The guide explains the first cards, and takes as long as the player reads.
void GameAnnouncementCards::Explain()
{
    // No timer runs in this case and a tap doesn't close this view, so the callback is what ends
    // the announcement.
    Announcement().Screen().Tutorial()->Show(GameData::tutorial().tutorial_territoryCardReceived(),
                                             [this] { Announcement().OnClose(); });
}

void GameAnnouncementCards::ShowText(const GameAnnouncementCall& call)
{
    const auto& sounds = GameData::audio();
    switch (call.type) {
    case eType::cardsSeized:
        Announcement().SetupTitle(UICopy::Row("ui_game_announcement_cardsSeized")->copy());
        sounds.sfx_GameAnnouncementCardsSeized()->Play();
        break;
    case eType::cardsSeizedLimit:
        Announcement().SetupTitle(UICopy::Row("ui_game_announcement_cardsSeizedLimit")->copy());
        sounds.sfx_GameAnnouncementCardsSeizedLimit()->Play();
        break;
    // Only three types lead to this view, so what is left here is cardsReceived.
    default:
        Announcement().SetupTitle(UICopy::Row("ui_game_announcement_cardsReward")->copy());
        sounds.sfx_GameAnnouncementCardsReceived()->Play();
    }
}

void GameAnnouncementCards::PlaceTarget()
{
    const GameFooter* footer = Announcement().Screen().Footer();
    if (!footer) return;
    const glm::vec2 now = footer->CardsButton()->Place().CenterIn(*_cardTarget->Above());
    // Taking off the footer's own offset gives the place where the button comes to rest: with the
    // footer still at y -100, the measured centre is 100 too low and is raised by 100.
    _cardTarget->SetAnchoredPosition(now - footer->Place().AnchoredPosition()); // it may still slide in
}

void GameAnnouncementCards::Fly(GameCard& card, int index, int count, int shown)
{
    constexpr float gap = 15, finalScale = 0.35f;
    constexpr double stay = 0.2, soundBefore = 0.15;
    const DAnimationCurve &in = *GameData::ani().cardPopIn(), &out = *GameData::ani().cardPopOut();
    Rectangle& place = card.Place();
    // Centres the row on 0 with the first card at the right: for three cards x is one step, 0 and
    // minus one step.
    const float width = place.Width() + gap, x = width * (float(count - 1) / 2 - float(index));
    place.SetAnchoredPosition({0, -500});
    card.Self().SetLocalScale({1, 0, 1});
    const double wait = in.delay * index;
    auto add = [&](Tween tween, const DAnimationCurve& curve, const char* name, double delay) -> Tween& {
        return _tweens.emplace_back(TweenerExtentions::SetCurve(tween, curve, name).SetDelay(delay));
    };
    add(Tween::AnchoredPosition(place, {x, 0}, in.duration), in, "y", wait);
    add(Tween::ScaleY(card.Self(), 1, in.duration), in, "scale", wait);

    // The last one leaves first.
    const double leaves = in.duration + out.delay * (shown - index) + in.delay * shown + stay;
    // With three cards, index 2 waits one out.delay and index 0 waits three, on top of the time
    // that all of them need to come in. So no card leaves while another is still popping in.
    add(Tween::Scale(card.Self(), finalScale, out.duration), out, "scale", leaves);
    const glm::vec2 target = _cardTarget->CenterIn(*place.Above());
    // The label with the whole number goes when the first card lands; for the later ones hiding it
    // again changes nothing.
    add(Tween::AnchoredPosition(place, target, out.duration), out, "translate", leaves).OnDone([this, &card] {
        CountOne();
        _cardsLargeCountLabel->Self().SetActive(false);
        card.Self().SetActive(false);
    });
    _tweens.push_back(
        Delay(*this, leaves + out.duration - soundBefore, [] { GameData::audio().sfx_GameMoveCard()->Play(); }));
}

void GameAnnouncementCards::CountOne()
{
    _cardsCountLabel->SetText(IntUtil::ToString(++_count));
    _cardsCountLabel->Self().SetLocalScale(glm::vec3(1.5f));
    _tweens.push_back(Tween::Scale(_cardsCountLabel->Self(), 1, 0.15));
}

void GameAnnouncementCards::Close()
{
    // Killed before the cards are hidden, or a tween still running would go on to count and play
    // sounds after the announcement has gone.
    TweenerExtentions::KillAll(_tweens);
    for (const Ref<GameCard>& card : _cardList) card->Self().SetActive(false);
}
