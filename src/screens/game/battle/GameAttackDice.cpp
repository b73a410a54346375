/*
 * Plays one rolled attack as a 3D throw of both sides' dice and hands over to the tray when it has
 * been seen. ShowDice clears what an earlier throw left and starts PlaySequence, a coroutine that
 * loads the dice, rolls them, marks the winners, throws the pairs together and lets the players'
 * characters react. Its steps read the rolls and losses that SetUpSide stored for each side.
 * SetupAttackDiceEnd closes the throw, whether the sequence got there or ForceClose cut it short,
 * while Exit stops it without telling the tray. Dice load asynchronously, so the steps cope with a
 * side that has none.
 */
#include "screens/game/battle/GameAttackDice.h"
#include "assets/AvatarData.h"
#include "assets/DieAsset.h"
#include "assets/Image3D.h"
#include "assets/ZorvAddressable.h"
#include "core/objects/Layer.h"
#include "core/values/IntUtil.h"
#include "data/DAudio.h"
#include "data/DDice.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "platform/lighting/GameSenseManager.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
// Both count from the start of the roll: PlaySequence waits 1.05 seconds, marks the pairs, then
// waits the remaining 0.45.
constexpr double rollTime = 1.5, markedAfter = 1.05;
constexpr double pairGap = 1.25; // between two pairs, in times of a throw

// Where a die of the right side lies, the highest first; the left side mirrors it.
struct DiePlace {
    glm::vec3 position;
    float turn;
};
constexpr DiePlace places[GameAttackDice::DicePerSideCount] = {
    {{40, 0, -10}, -10}, {{75, 0, -40}, 10}, {{50, 0, -70}, 0}, {{102, 0, -76}, -8}};

const DAnimationCurve& ThrowCurve()
{
    return *GameData::ani().gameAttackDice();
}
} // namespace

void GameAttackDice::Init()
{
    GameModule::Init();
    _image3D = Get<Image3D>("view");
    _image3D->Initialize("Game Attack Dice");
    _image3D->SetCustom(Image3D::Camera3DSetting::GameAttackDice);
    auto* labelTemplate = Get<GameDiceLabel>("view/value");
    for (Side& side : _sides) {
        side.isLeft = &side == &_sides.front();
        for (std::size_t i = 0; i < DicePerSideCount; ++i) {
            side.containers[i] = Object::New(std::string(side.isLeft ? "Left" : "Right") + " Die Container " +
                                                 IntUtil::ToString(int(i) + 1),
                                             _image3D->Container());
            side.shards[i] = Object::New("shard", _image3D->Container()).Add<GameDiceShard>();
            side.shards[i]->Init(side.isLeft);
            side.labels[i] = labelTemplate->Self().Clone(&_image3D->Self()).Get<GameDiceLabel>();
            side.labels[i]->Init();
        }
    }
    labelTemplate->Self().SetActive(false);
    HideShards();
    _image3D->RawImage()->SetEnabled(false);
    CanvasGroup()->SetAlpha(0);
    Self().SetActive(false);
}

// Whoever leaves in the middle of a throw sees no end of it, and the next match none of its dice.
void GameAttackDice::Exit()
{
    GameModule::Exit();
    std::exchange(_sequence, {}).Stop();
    UnloadDice();
    Tween::KillAll(*CanvasGroup());
    CanvasGroup()->SetAlpha(0);
    Self().SetActive(false);
}

bool GameAttackDice::IsOpen() const
{
    // Still true while Hide fades the group out, since the object is switched off only when the
    // fade is done.
    return Self().IsActive() && CanvasGroup()->Alpha() > 0;
}

const GameBattleDiceInfo* GameAttackDice::BattleInfo() const
{
    // Null without an attack or before its battle is rolled. PlaySequence doesn't ask, so ShowDice
    // needs an attack whose battle is set.
    return _attack && _attack->battle ? &*_attack->battle : nullptr;
}

void GameAttackDice::ShowDice(GameAttack& attack)
{
    _attack = attack;
    // A throw that still runs is stopped without its end, so its dice, shards and labels are
    // cleared here; the new throw uses the same containers.
    _sequence.Stop();
    UnloadDice();
    HideShards();
    ResetLabels();
    BoardModules::Screen().SetFooterVisible(false);
    BoardModules::RefreshMap();
    _sequence.Start(Screen(), PlaySequence());
}

// Step by step

Routine GameAttackDice::PlaySequence()
{
    Screen().AttackTray()->HideTray();
    const GameBattleDiceInfo battle = *BattleInfo();
    Territory::activeCountries = {battle.LeftCountry(), battle.RightCountry()};
    for (Side& side : _sides) SetUpSide(side, battle);
    co_await WaitForDice();

    FitView();
    Show();
    for (Side& side : _sides) Roll(side);
    co_await Wait::RealSeconds(markedAfter);
    MarkPairs();
    co_await Wait::RealSeconds(rollTime - markedAfter);
    MatchPopups& tutorial = MatchHost::Popups();
    if (!tutorial.HasSeenTutorial("tutorial_attack12_outcome")) {
        tutorial.ShowTutorial("tutorial_attack12_outcome");
        // Gives the tutorial time to open; asked at once, the condition below could find none open
        // and let the sequence run on.
        co_await Wait::RealSeconds(1);
        co_await Wait::Until([] { return !BoardModules::Screen().IsTutorialOpen(); });
    }

    ThrowPairs();
    co_await Wait::RealSeconds(ThrowCurve().duration * PairCount());
    ShowReactions();
    co_await Wait::RealSeconds(0.5);

    // The color spreads only after the pairs have been thrown, as it would give the result away
    // before the dice do.
    if (_attack && _attack->IsConquered()) {
        _attack->SpreadColor();
        Screen().AttackPlayers()->UpdateTroopPieces(int(_attack->diceCount), 0, false);
    }
    // A longer pause when this land can't attack the other again: it is taken, or fewer than two
    // units are left and one has to stay.
    if (_attack && (_attack->IsConquered() || _attack->attackCountry->Units() < 2))
        co_await Wait::RealSeconds(GameData::ani().gameAttackCountryBleed()->duration / 2);
    if (_attack && _attack->IsConquered() && !tutorial.HasSeenTutorial("tutorial_attack13_battleWon")) {
        tutorial.ShowTutorial("tutorial_attack13_battleWon");
        co_await Wait::RealSeconds(1);
        co_await Wait::Until([] { return !BoardModules::Screen().IsTutorialOpen(); });
    }
    SetupAttackDiceEnd();
}

void GameAttackDice::SetUpSide(Side& side, const GameBattleDiceInfo& battle)
{
    side.rolls = side.isLeft ? battle.LastLeftDiceRolls() : battle.LastRightDiceRolls();
    // There are only DicePerSideCount places, containers and labels on a side, so further rolls
    // are cut off and later indices stay in range.
    side.rolls.resize(std::min(side.rolls.size(), std::size_t(DicePerSideCount)));
    side.losses = side.isLeft ? battle.LeftLossCount() : battle.RightLossCount();
    side.country = side.isLeft ? battle.LeftCountry() : battle.RightCountry();
    side.player = side.isLeft ? battle.LeftPlayer() : battle.RightPlayer();
    side.skin = side.player ? &AvatarData(*side.player).Dice() : DDice::GetDice("", true);
    // Comes last, because OnDieLoaded makes one die for each entry in rolls, and a model that is
    // already there may arrive at once.
    Load(side, *side.skin);
}

// Smaller in a narrow window, where the outermost dice would lie beyond its edge.
void GameAttackDice::FitView()
{
    constexpr float middle = 322, reach = 410, reachOfFour = 560; // of the canvas
    const bool isFour = std::ranges::any_of(_sides, [](const Side& side) { return side.rolls.size() > 3; });
    // With a width of 700, half is 350: up to three dice give 350 / 410, about 0.85, and four give
    // 350 / 560 = 0.625. From a width of 820, or 1120 with four dice, the scale stays 1.
    const float scale = std::min(1.0f, UIManager::Width() / 2 / (isFour ? reachOfFour : reach));
    Rectangle& view = _image3D->Place();
    view.Self().SetLocalScale(glm::vec3(scale));
    view.SetAnchoredY(middle - view.Height() / 2 * scale);
}

void GameAttackDice::Load(Side& side, const DDice& skin)
{
    side.handle = ZorvAddressable::Load(skin);
    side.handle.AddLoadListener([this, &side, &skin](DieAsset* loaded) {
        if (loaded) OnDieLoaded(side, skin, *loaded);
    });
}

// Whose dice can't be had in time throws the usual ones; without those the battle goes on unseen.
Routine GameAttackDice::WaitForDice()
{
    constexpr int looksASecond = 4, patience = 2;
    auto isMissing = [](const Side& side) { return side.dice.empty(); };
    // Looks every quarter of a second, 16 times at most, so the battle waits about four seconds at
    // the longest. At look 8, after two seconds, a side still without dice starts loading the
    // usual ones.
    for (int look = 1; std::ranges::any_of(_sides, isMissing) && look <= 2 * patience * looksASecond; ++look) {
        co_await Wait::RealSeconds(1.0 / looksASecond);
        if (look != patience * looksASecond) continue;
        for (Side& side : _sides)
            if (isMissing(side)) Load(side, *DDice::GetDice("", true));
    }
}

void GameAttackDice::OnDieLoaded(Side& side, const DDice& skin, DieAsset& loaded)
{
    for (std::size_t i = 0; i < side.rolls.size(); ++i) {
        DieAsset& die = *loaded.Self().Clone(side.containers[i].Get()).Get<DieAsset>();
        die.Self().SetLayerBelow(Layer::UI3D_ID());
        die.SetData(&skin);
        die.SetVisible(false);
        side.dice.emplace_back(die);
        side.shards[i]->SetMaterial(side.dice.front()->GetMaterial());
    }
}

void GameAttackDice::Roll(Side& side)
{
    // Goes by the dice and not by the rolls: a side whose model hasn't come has none and opens no
    // labels either.
    for (std::size_t i = 0; i < side.dice.size(); ++i) {
        const DiePlace& place = places[i];
        Object& container = *side.containers[i];
        Tween::KillAll(container);
        // The left side mirrors x and is turned by a further 180 degrees: the first place is x 40
        // and turn -10 on the right, x -40 and turn -190 on the left.
        container.SetLocalPosition(place.position * glm::vec3(side.isLeft ? -1 : 1, 1, 1));
        container.SetLocalEuler({0, place.turn - (side.isLeft ? 180 : 0), 0});
        DieAsset& die = *side.dice[i];
        die.SetVisible(true);
        die.SetValueIndex(side.rolls[i]);
        die.PlayAnimation(DieAsset::AnimationType::Roll);
        if (side.player) side.labels[i]->SetColor(side.player->PlayerColor().UI());
        // Rolls count from 0, so a 5 is shown as 6.
        side.labels[i]->OpenLabel(IntUtil::ToString(side.rolls[i] + 1), container.Position(), *_image3D->GetCamera());
    }
}

int GameAttackDice::PairCount() const
{
    return int(std::min(_sides[0].rolls.size(), _sides[1].rolls.size()));
}

// A tie goes to the defender, but never to a zombie.
bool GameAttackDice::DoesLeftWin(int pair) const
{
    const Side &left = _sides[0], &right = _sides[1];
    const bool isLeftHorde = left.player && left.player->IsHorde();
    const bool isHordeFighting = GameManager::gameMode == eGameMode::ZombieApocalypse &&
                                 (isLeftHorde || (right.player && right.player->IsHorde()));
    // Decides who has to be strictly higher. With left attacking and 4 against 4, 4 > 4 is false
    // and right wins; with left defending, 4 >= 4 is true and left wins. In a zombie match the
    // horde loses ties even when it defends.
    const bool losesTies = isHordeFighting ? isLeftHorde : BattleInfo() && BattleInfo()->IsAttackerLeft();
    const int leftRoll = left.rolls[std::size_t(pair)], rightRoll = right.rolls[std::size_t(pair)];
    return losesTies ? leftRoll > rightRoll : leftRoll >= rightRoll;
}

void GameAttackDice::MarkPairs()
{
    for (Side& side : _sides)
        for (int i = 0; i < std::min(PairCount(), int(side.dice.size())); ++i) {
            DieAsset& die = *side.dice[std::size_t(i)];
            const bool isWon = DoesLeftWin(i) == side.isLeft;
            side.labels[std::size_t(i)]->Mark(isWon);
            if (isWon)
                die.SetGlow(DieAsset::GlowType::On);
            else
                Tween::Value(0, 1, 0.25, [&die](float share) {
                    die.GetMaterial().SetFloat("_Lost", share);
                }).SetOwner(die);
        }
}

void GameAttackDice::ThrowPairs()
{
    // Each pair starts 1.25 throws after the one before. With a curve of 1 second, pair 0 starts
    // at 0, meets at 1 and sets off its explosion on the map at 1.25, just when pair 1 starts.
    const double time = ThrowCurve().duration, gap = time * pairGap;
    for (Side& side : _sides) {
        int losses = 0;
        for (int i = 0; i < int(side.rolls.size()); ++i) {
            GameDiceLabel& label = *side.labels[std::size_t(i)];
            const bool hasOpponent = i < PairCount();
            label.CloseLabel(i, !hasOpponent);
            if (!hasOpponent) {
                if (i >= int(side.dice.size())) continue;
                DieAsset& die = *side.dice[std::size_t(i)];
                TweenerExtentions::SetCurve(Tween::Scale(die.Transform(), 0, time), ThrowCurve(), "scale")
                    .OnDone([&die] { die.SetVisible(false); });
                continue;
            }
            const bool isLost = DoesLeftWin(i) != side.isLeft;
            if (i < int(side.dice.size())) ThrowDice(side, i, isLost, gap * i);
            // This doesn't depend on loaded dice, so losses appear on the map even when the throw
            // isn't seen. An explosion is the last one when the count of lost pairs reaches the
            // side's losses.
            if (isLost) CreateExplosion(side, ++losses == side.losses, gap * (i + 1));
        }
    }
}

void GameAttackDice::ThrowDice(Side& side, int index, bool explodes, double delay)
{
    // Held as copies, since the delay and the tween run on after this method returns and the die
    // may be destroyed before they end.
    const Ref<DieAsset> die = side.dice[std::size_t(index)];
    const Ref<GameDiceShard> shard = side.shards[std::size_t(index)];
    const Ref<Object> container = side.containers[std::size_t(index)];
    Delay(*die, delay, [die, shard, container, explodes] {
        // Both dice of a pair move to x 0 and so meet in the middle; the loser vanishes there and
        // its shards burst from the container's position and rotation.
        Tween move = Tween::LocalX(*container, 0, ThrowCurve().duration);
        TweenerExtentions::SetCurve(move, ThrowCurve(), "x");
        if (!explodes) return;
        move.OnDone([die, shard, container] {
            if (!die) return;
            die->SetVisible(false);
            shard->Explode(container->Position(), container->Rotation());
        });
    });
}

// A unit is lost. The last one of a side tells how many they were.
void GameAttackDice::CreateExplosion(const Side& side, bool isLast, double delay)
{
    // What is needed of the side is copied, because the next SetUpSide can overwrite it before the
    // delay ends. By then the attack, country, player or match may be gone, and nothing is shown.
    Delay(*this, delay,
          [this, attack = _attack, country = side.country, player = side.player, losses = side.losses, isLast,
           isLeft = side.isLeft] {
              if (!attack || !country || !player || !GameManager::game()) return;
              Screen().AttackPlayers()->UpdatePlayers();
              GameData::audio().sfx_GameDiceCollision()->Play();
              GameAction& action = *Screen().Action();
              action.TriggerExplosionOnCountry(isLast, *country, player->Color(), false);
              GameSenseManager::SetBattleAttackAnimation(!isLeft);
              if (isLast)
                  action.TriggerLabelOnCountry(true, *country, "-" + IntUtil::ToString(losses), player->Color());
          });
}

void GameAttackDice::ShowReactions()
{
    const Side &left = _sides[0], &right = _sides[1];
    // With equal losses neither side did better, so nobody reacts.
    if (left.losses == right.losses) return;
    using Reaction = GameAttackPlayers::Reaction;
    const bool isLeftBetter = left.losses < right.losses;
    GameAttackPlayers& players = *Screen().AttackPlayers();
    players.PlayCharacter(left.player.Get(), isLeftBetter ? Reaction::victory : Reaction::lose);
    players.PlayCharacter(right.player.Get(), isLeftBetter ? Reaction::lose : Reaction::victory);
}

// The end

void GameAttackDice::SetupAttackDiceEnd()
{
    // An empty handle means that the end has already run or Exit came first, so the tray is told
    // only once.
    if (!_sequence) return;
    // Taken out first, so a call below that leads back here returns at once. It is stopped last,
    // as PlaySequence itself calls this method and the rest must be done before its routine is
    // stopped.
    RoutineHandle sequence = std::exchange(_sequence, {});
    GameAttackTray& tray = *Screen().AttackTray();
    if (!GameManager::IsGameOver()) tray.ShowTray(0);
    tray.OnUpdateState();
    Hide();
    if (_attack) tray.OnDiceShown(*_attack);
    MatchHost::Announcements().CheckQueue();
    MatchRelay& relay = MatchHost::Relay();
    relay.TriggerSelection({});
    relay.TriggerArrows(true, {});
    relay.RefreshState();
    sequence.Stop();
}

void GameAttackDice::ForceClose()
{
    SetupAttackDiceEnd();
    MatchHost::Announcements().CheckQueue();
    Hide();
    UnloadDice(); // also those that were still loading
}

void GameAttackDice::Show()
{
    Self().SetActive(true);
    _image3D->RawImage()->SetEnabled(true);
    // Kills a fade-out that still runs, whose OnDone would switch the object off again.
    Tween::KillAll(*CanvasGroup());
    Tween::Alpha(*CanvasGroup(), 1, 0.25);
}

void GameAttackDice::Hide()
{
    if (!IsVisible()) return; // it may be fading in
    _image3D->RawImage()->SetEnabled(false);
    Tween::KillAll(*CanvasGroup());
    Tween::Alpha(*CanvasGroup(), 0, 0.25).OnDone([this] { Self().SetActive(false); });
    HideShards();
    ResetLabels();
    // With two or more lands selected the footer stays hidden.
    if (!BoardModules::input || BoardModules::input->selectionCount() <= 1)
        BoardModules::Screen().SetFooterVisible(true);
    UnloadDice();
}

void GameAttackDice::UnloadDice()
{
    for (Side& side : _sides) {
        for (const Ref<DieAsset>& die : side.dice)
            if (die) die->Self().Destroy();
        side.dice.clear();
        // The clones are destroyed first, then the handle to their model is released.
        side.handle.Release();
    }
}

void GameAttackDice::HideShards()
{
    for (Side& side : _sides)
        for (const Ref<GameDiceShard>& shard : side.shards) shard->SetVisible(false);
}

void GameAttackDice::ResetLabels()
{
    for (Side& side : _sides)
        for (const Ref<GameDiceLabel>& label : side.labels) label->ResetLabel();
}
