/*
 * Shows a zombie outbreak as a message and a skeleton that pops up, idles and sinks again. Open
 * fills the description from Message, plays the sound, queues the three animations and adds up
 * their lengths, which Duration then reports. Initialize must have found the skeleton before the
 * first Open.
 */
#include "screens/game/announcements/GameAnnouncementZombieOutbreak.h"
#include "core/settings/CurrentLanguage.h"
#include "data/GameData.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Skeleton.h"
#include "engine/scene/Tween.h"
#include "match/board/Territory.h"
#include "ui/elements/UICopy.h"

void GameAnnouncementZombieOutbreak::Initialize()
{
    _hand = Get<Skeleton>("room/hand");
}

std::string GameAnnouncementZombieOutbreak::Message(const GameAnnouncementZombieOutbreakInfo& outbreak)
{
    const std::string zombies = outbreak.zombiePlayer->ColoredDisplayName();
    // Land and victim are named only for exactly one country with a known target player; otherwise
    // the general text names the zombies alone.
    if (outbreak.targetCountries.size() != 1 || outbreak.targetPlayers.empty() || !outbreak.targetPlayers.front())
        return UICopy::Row("ui_game_announcement_zombieOutbreakInitial")->Vars(zombies);
    return UICopy::Row("ui_game_announcement_zombieOutbreak")
        ->Vars(outbreak.targetPlayers.front()->ColoredDisplayName(), zombies,
               outbreak.targetCountries.front()->GetName(currentLanguage));
}

void GameAnnouncementZombieOutbreak::Open(const GameAnnouncementCall& call)
{
    constexpr double start = 0.2;
    constexpr int idles = 6;
    _duration = 0;
    if (!call.zombieOutbreak || !call.zombieOutbreak->zombiePlayer) return;
    Get<Label>("description")->SetText(Message(*call.zombieOutbreak));
    GameData::audio().sfx_ZombieOutbreak()->Play();

    const std::string idle = "idle" + std::to_string(ZorvRandom::GetInt(1, idles + 1));
    _hand->Clear();
    _hand->Queue("popup", false, start);
    _hand->Queue(idle, false);
    _hand->Queue("popdown", false);
    _hand->SetAlpha(0);
    Tween::KillAll(static_cast<const Referable&>(*_hand));
    // The tween takes no time and only waits: the hand stays invisible for 0.2 seconds, until
    // popup is due.
    Tween::Alpha(*_hand, 1, 0).SetDelay(start);
    _duration = _hand->Length("popup") + _hand->Length(idle) + _hand->Length("popdown") + start;
}
