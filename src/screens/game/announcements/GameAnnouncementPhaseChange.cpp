/*
 * Slides a band in from the right, holds it in the middle and lets it leave on the left. Open sets
 * text, colour and face first and then starts _in, whose end starts _out. The times add up to 0.4
 * + 0.8 + 0.4 = 1.6 seconds, the same as Duration, so a change to one needs the other.
 */
#include "screens/game/announcements/GameAnnouncementPhaseChange.h"
#include "core/settings/Settings.h"
#include "data/DTranslation.h"
#include "engine/canvas/Label.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "ui/elements/UICopy.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/UIManager.h"

bool GameAnnouncementPhaseChange::ShouldShow(const Player& player)
{
    const AI* ai = player.currentAI();
    // A human player has no AI and passes the second test; an AI's phases are skipped while it is
    // fast-forwarding.
    return ::Settings::PhaseIndicator() && !(ai && ai->IsFastForward());
}

void GameAnnouncementPhaseChange::Open(const GameAnnouncementCall& call)
{
    constexpr double slide = 0.4, stay = 0.8;
    constexpr float beyond = 400, alpha = 0.7f;
    Close();
    Announcement().SetBackdrop(0);
    Announcement().SetGlow(false);
    Get<Label>("container/phase")->SetText(UICopy::GetPhase(Announcement().LastPhase())->copy());
    const glm::vec3 color = call.player ? glm::vec3(call.player->PlayerColor().UI()) : glm::vec3(1);
    Get<Graphic>("container/background")->SetColor({color, alpha});

    Avatar& face = *Get<Avatar>("container/face");
    face.Self().SetActive(bool(call.player));
    if (call.player) face.Initialize(AvatarData(*call.player));

    Rectangle& container = *Get<Rectangle>("container");
    // Half the window plus 400: a width of 1000 gives 900, so the band starts at 900 and ends at
    // -900.
    const float edge = UIManager::Width() / 2 + beyond;
    container.SetAnchoredX(edge);
    container.Self().SetActive(true);
    _in = Tween::AnchoredX(container, 0, slide).SetEase(Ease::QuadOut).OnDone([this, &container, edge] {
        _out = Tween::AnchoredX(container, -edge, slide).SetDelay(stay).SetEase(Ease::BackIn).OnDone([&container] {
            container.Self().SetActive(false);
        });
    });
}

void GameAnnouncementPhaseChange::Close()
{
    _in.Kill();
    _out.Kill();
}
