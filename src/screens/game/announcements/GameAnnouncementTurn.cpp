/*
 * Fills a banner with the player's name, flag, badge and colour, then lets it drop in and go back
 * up. An AI gets its own marker and a white border, without flag or badge. Both tweens start
 * together in Open and differ by their delays: in from 0.25 to 0.5 seconds, out from 2.25 to 2.5,
 * where Duration ends.
 */
#include "screens/game/announcements/GameAnnouncementTurn.h"
#include "engine/canvas/Label.h"
#include "engine/text/Literal.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/VerifiedBadge.h"
#include <algorithm>

void GameAnnouncementTurn::Initialize()
{
    _banner = Get<Rectangle>("banner");
    _border = Get<Graphic>("banner/row/border");
}

void GameAnnouncementTurn::Open(const GameAnnouncementCall& call)
{
    constexpr double start = 0.25, slide = 0.25, stay = 2.25;
    if (!call.player) return;
    const Player& player = *call.player;
    const bool isAI = player.isAi();
    Get("banner/row/ai")->SetActive(isAI);
    Get<CountryFlag>("banner/row/flag")->Initialize(isAI ? nullptr : DCountry::GetCountry(player.country));
    const std::optional<ZorvUserVip> badge = isAI ? std::nullopt : player.GetVIP();
    Get<VerifiedBadge>("banner/row/badge")->Initialize(badge ? &*badge : nullptr);
    _border->SetColor(isAI ? glm::vec4(1, 1, 1, 0.8f) : glm::vec4(glm::vec3(player.PlayerColor().UI()), 1));

    std::string turn(UICopy::Row("ui_game_announcement_turn")->copy());
    if (player.isDevice()) turn += " (" + std::string(UICopy::Row("ui_game_chat_you")->copy()) + ")";
    Get<Label>("banner/row/name")->SetText(Literal(player.DisplayName()));
    Get<Label>("banner/row/turn")->SetText(turn);

    // A narrow window has the buttons beside it.
    constexpr float usual = 760, buttons = 310, margin = 12;
    const float room = UIManager::Width() - buttons - margin;
    // At a width of 1000, below 760 + 620 = 1380, the banner becomes min(760, 678) = 678 wide and
    // moves sideways by (310 - 12) / 2 = 149.
    const bool isNarrow = UIManager::Width() < usual + 2 * buttons;
    _banner->SetWidth(isNarrow ? std::min(usual, room) : usual);
    _banner->SetAnchoredX(isNarrow ? (buttons - margin) / 2 : 0);
    const float hidden = _banner->Height();
    // Tweens left from an earlier turn would pull against the new position.
    _in.Kill();
    _out.Kill();
    _banner->SetAnchoredY(hidden);
    _in = Tween::AnchoredY(*_banner, 0, slide).SetDelay(start);
    _out = Tween::AnchoredY(*_banner, hidden, slide).SetDelay(stay);
}
