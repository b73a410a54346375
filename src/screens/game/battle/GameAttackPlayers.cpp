/*
 * Brings two opposing sides onto the screen around a battle and keeps their unit counts, odds,
 * bonuses and pieces on the land up to date. SetupPlayers ties a land to each side and starts
 * loading its pieces, and Show then slides the panels in, provided that the sides have two
 * different owners. The piece counts last asked for are remembered, so that pieces which finish
 * loading later can still be placed by them. Hide reverses Show and unloads the pieces. Left and
 * right are places on the screen, while attacker and defender come from the order of the selection
 * on the map.
 */
#include "screens/game/battle/GameAttackPlayers.h"
#include "assets/AvatarData.h"
#include "assets/TroopPieceAsset.h"
#include "core/device/Platform.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "data/DAudio.h"
#include "data/DMap.h"
#include "data/DTroopPiece.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "map/MapDisplay.h"
#include "map/MapScreen.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "network/match/NetworkZorv.h"
#include "platform/lighting/GameSenseManager.h"
#include "screens/game/GameScreen.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayersDiceAugment.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr double slideTime = 0.5;
// Offsets from the edge a panel is anchored to. A side panel rests 235 inside its edge and hides
// 235 outside it; the odds move between 30 and 200 on the vertical axis.
constexpr float sideIn = 235, statsIn = 30, statsOut = 200;
constexpr float bonusesY = -570; // right below the plates

// From red over amber to green; a chance that isn't known has none of them.
glm::vec4 ColorOfChance(int percent)
{
    constexpr glm::vec4 red(0.75f, 0.17f, 0.11f, 1), amber(0.71f, 0.41f, 0.02f, 1), green(0.12f, 0.48f, 0.24f, 1);
    constexpr glm::vec4 ink(0.23f, 0.15f, 0.07f, 1);
    if (percent < 0) return ink;
    const float share = float(percent) / 100;
    return share < 0.5f ? glm::mix(red, amber, share * 2) : glm::mix(amber, green, std::min(share * 4 - 2, 1.0f));
}

// Where the panel of a side stands, seen from its edge of the window.
float Toward(const GameAttackPlayersSideInfo& side)
{
    return side.IsLeft() ? 1 : -1;
}
} // namespace

// Finds the parts in the layout and puts each one at its hidden position, switched off, so that
// the first Show has somewhere to slide them in from. Arrange needs the odds and both sides, so it
// can run only after they have been looked up.
void GameAttackPlayers::Init()
{
    GameModule::Init();
    Place().SetAnchoredPosition({0, 0});
    _diceStatsTransform = Get<Rectangle>("odds");
    _diceStatsCanvasGroup = Get<Group>("odds");
    _diceModeText = Get<TranslationComponent>("odds/rule/mode");
    _dicePercentText = Get<Label>("odds/percent");
    _vignette = Get<Image>("vignette");
    _leftInfo = Get<GameAttackPlayersSideInfo>("left/side");
    _rightInfo = Get<GameAttackPlayersSideInfo>("right/side");
    _vignette->SetEnabled(false);
    _leftInfo->Init(true);
    _rightInfo->Init(false);
    _arrowsBattle = GameMapArrow::Create(GameMapArrow::Kind::curved, 0.7f, 1);
    _arrowsLinked = GameMapArrow::Create(GameMapArrow::Kind::curved, 1.4f, 15);
    _screenChanged = UIManager::instance->OnScreenChanged.Add([this] { Arrange(); });
    Arrange();
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()}) {
        side->Place().SetAnchoredPosition({-sideIn * Toward(*side), 0});
        side->Self().SetActive(false);
        side->DiceAugmentGroup().SetAnchoredPosition({-800 * Toward(*side), bonusesY});
    }
    _diceStatsTransform->SetAnchoredPosition({0, statsOut});
    _diceStatsTransform->Self().SetActive(false);
}

// Hide leaves the linked arrows alone, because they may stand without a battle being shown, so
// they are taken down here separately.
void GameAttackPlayers::Exit()
{
    GameModule::Exit();
    Hide();
    GameMapArrowExtension::SetupArrowsHide(_arrowsLinked); // they stand on the board, not on the screen
}

void GameAttackPlayers::OnUpdate()
{
    GameMapArrowExtension::Update(_arrowsBattle);
    GameMapArrowExtension::Update(_arrowsLinked);
}

// In a narrow window the two stand in the upper corners. In a wide one they make room where two bonuses stand between
// them and the tray.
void GameAttackPlayers::Arrange()
{
    constexpr float help = 100, edge = 12, secondBonus = 64;
    const float width = UIManager::Width(), odds = _diceStatsTransform->Width();
    // Below 1240 the narrow layout applies: the side panels shrink to 0.74 and hang from the top
    // instead of the middle.
    const bool isNarrow = width < 1240;
    const float scale = std::min(1.0f, (width - help - edge) / odds);
    // Keeps the odds between the help button and the right edge. With odds 400 wide in a window of
    // 480, the scale is (480 - 112) / 400 = 0.92 and the middle is max(264, 100 + 184) = 284, so
    // they reach from 100 to 468 and leave the edge of 12 free.
    const float middle = std::max((isNarrow ? 0.55f : 0.5f) * width, help + odds * scale / 2);
    _diceStatsTransform->SetAnchors({middle / width, 1}); // clear of the help button
    _diceStatsTransform->Self().SetLocalScale(glm::vec3(scale));
    // One side with two bonuses is enough to raise both panels, which keeps them level with each
    // other.
    const bool hasTwo = std::max(_leftInfo->DiceAugments().size(), _rightInfo->DiceAugments().size()) > 1;
    const float above = isNarrow ? -226 : hasTwo ? secondBonus : 0;
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()}) {
        // The parent is moved and scaled, not the panel itself, because the panel's own position
        // belongs to the slide tweens.
        Object& corner = *side->Self().Parent();
        corner.OwnRectangle()->SetAnchors({side->IsLeft() ? 0 : 1, isNarrow ? 1 : 0.5f});
        corner.OwnRectangle()->SetAnchoredPosition({isNarrow ? -52 * Toward(*side) : 0, above});
        corner.SetLocalScale(glm::vec3(isNarrow ? 0.74f : 1));
    }
}

// The land selected first attacks and the last one defends. Unless exactly two are selected there
// is no battle, and both methods return null.
Territory* GameAttackPlayers::CountryAttacker()
{
    const GameInput* input = BoardModules::input.Get();
    return input && input->selectionCount() == 2 ? input->selectionFirst() : nullptr;
}

Territory* GameAttackPlayers::CountryDefender()
{
    const GameInput* input = BoardModules::input.Get();
    return input && input->selectionCount() == 2 ? input->selectionLast() : nullptr;
}

// Besides a missing owner, this also covers a conquered land: once the attacker owns both, left
// and right are the same player.
bool GameAttackPlayers::IsInvalid() const
{
    const Player *left = _leftInfo->Player(), *right = _rightInfo->Player();
    return !left || !right || left == right;
}

// The two who fight

void GameAttackPlayers::SetupPlayers(Territory& leftCountry, Territory& rightCountry)
{
    // Both lands are set before either side is set up, because UnitsOf looks at the two together.
    // Otherwise the first count would still use the other side's previous land.
    _leftInfo->SetCountry(&leftCountry);
    _rightInfo->SetCountry(&rightCountry);
    SetupPlayer(true, leftCountry);
    SetupPlayer(false, rightCountry);
}

// Refreshes one side from its land; a land without an owner leaves the side as it was. The piece
// and the unit count are renewed on each call, the player's portrait only while neither the dice
// nor the tray is open.
void GameAttackPlayers::SetupPlayer(bool isLeft, Territory& country)
{
    if (!country.Player()) return;
    GameAttackPlayersSideInfo& side = isLeft ? *_leftInfo : *_rightInfo;
    side.SetCountry(&country);
    side.Self().SetActive(true);
    side.ShowUnits(UnitsOf(side));
    const Player& player = *country.Player();
    const DTroopPiece* piece =
        player.IsHorde() ? GameData::troopPiece().Item("troop_zombie_stance_idle") : &AvatarData(player).Troop();
    // The callback places the pieces by the counts last remembered, so a load may end after
    // UpdateTroopPieces was called with them.
    side.LoadTroopPiece(piece, [this] { UpdateTroopPieces(); });
    if (Screen().AttackDices()->IsOpen() || Screen().AttackTray()->IsTrayOpen()) return;
    // Before the battle opens, the panel stays switched off after being filled; Slide switches it
    // on again.
    side.Self().SetActive(false);
    side.ShowPlayer();
}

// One of the attacker's units stays at home. Those who have won have already moved in.
int GameAttackPlayers::UnitsOf(const GameAttackPlayersSideInfo& side) const
{
    const int units = side.Country()->Units() - side.IsAttacker();
    if (!IsInvalid()) return units;
    const GameAttackPlayersSideInfo& other = side.IsLeft() ? *_rightInfo : *_leftInfo;
    return side.IsAttacker() && other.Country() ? units + other.Country()->Units() : 0;
}

void GameAttackPlayers::UpdatePlayers()
{
    if (!_isShowing) return; // they are on their way out
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()})
        if (side->Country()) SetupPlayer(side->IsLeft(), *side->Country());
}

// Works even while the panels are hidden, and unlike UpdatePlayers it doesn't load the pieces
// again.
void GameAttackPlayers::UpdateUnits()
{
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()})
        if (side->Country()) side->ShowUnits(UnitsOf(*side));
}

void GameAttackPlayers::PlayCharacter(const Player* player, Reaction reaction, bool isMaster)
{
    if (!player) return;
    // Sent before the check for _isShowing, so the other devices get the reaction even when no
    // battle is shown here. With isMaster false it is played on this device alone.
    if (isMaster && MatchHost::Relay().IsCurrentPlayer())
        NetworkZorv::PlayCharacterAnim(*player, EnumUtil::ToString(reaction));
    if (!_isShowing) return;
    for (const GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()})
        if (side->Avatar()->Initialized() && side->Avatar()->Data().ColorID() == player->colorID)
            side->Avatar()->SkeletonView()->PlayRandomAnimation(reaction, false);
}

void GameAttackPlayers::Show()
{
    if (IsInvalid()) return;
    // Must be set before UpdatePlayers, which does nothing while it is false.
    _isShowing = true;
    Self().SetActive(true);
    ShowAvatars();
    ShowDiceStats();
    ShowDiceAugments();
    UpdatePlayers();
    // A fade-out still under way would switch the vignette off when it ends, so it is stopped
    // first. Keeping the present alpha lets the new fade go on from there without a jump.
    Tween::KillAll(*_vignette);
    _vignette->SetColor({1, 1, 1, _vignette->Alpha()});
    _vignette->SetEnabled(true);
    Tween::Alpha(*_vignette, 1, slideTime);
    if (!MatchHost::Popups().HasSeenTutorial("tutorial_attack5_battleMode")) {
        MatchHost::Popups().ShowTutorial("tutorial_attack5_battleMode");
    } else if (Platform::isTvOS() && !Settings::hasSeenTvOSDiceTip()) {
        Delay(*this, 0.25, [this] {
            // The battle may have been closed during the delay. The tip is then not marked as seen
            // and gets another chance.
            if (!_isShowing) return;
            Settings::SetHasSeenTvOSDiceTip(true);
            UIManager::overlay()->Tooltip()->Open(TranslationData::tooltip().Item("tip_diceArrows_TVOS"),
                                                  *Screen().AttackTray()->Get<Rectangle>("container/panel"), 0,
                                                  OverlayTooltip::eEdge::top);
        });
    }
    BoardModules::Screen().CloseChats();
    if (GameChatSidebar* players = Screen().ChatSidebar()) players->Close();
    GameSenseManager::SetBattleStartAnimation(*_leftInfo->Player(), *_rightInfo->Player());
}

// May be called repeatedly. Pieces can be loaded by SetupPlayer without Show ever having run, so
// they are unloaded in either case, while the rest, such as reopening the sidebar, happens just
// once for each Show.
void GameAttackPlayers::Hide()
{
    if (!std::exchange(_isShowing, false)) return HideTroopPieces();
    HideTroopPieces();
    HideAvatars();
    HideDiceStats();
    HideDiceAugments();
    Tween::KillAll(*_vignette);
    Tween::Alpha(*_vignette, 0, slideTime).OnDone([this] { _vignette->SetEnabled(false); });
    GameMapArrowExtension::SetupArrowsHide(_arrowsBattle);
    UIManager::overlay()->Tooltip()->Close();
    if (GameChatSidebar* players = Screen().ChatSidebar()) players->Open();
    if (GameSenseManager::KeyboardMode() != GameSenseManager::KeyboardAnimMode::BattleComplete)
        GameSenseManager::ResetAnimation(); // that one ends by itself
}

// Stops any tween on the panel before switching it on, since the end of an earlier SlideOut would
// switch it off again.
void GameAttackPlayers::Slide(Rectangle& panel, glm::vec2 to, double delay)
{
    Tween::KillAll(panel);
    panel.Self().SetActive(true);
    Tween::AnchoredPosition(panel, to, slideTime).SetDelay(delay);
}

// The panel stays active until it has arrived outside. It is captured by reference, so it must
// outlive the tween.
void GameAttackPlayers::SlideOut(Rectangle& panel, glm::vec2 to)
{
    Tween::KillAll(panel);
    Tween::AnchoredPosition(panel, to, slideTime).OnDone([&panel] { panel.Self().SetActive(false); });
}

void GameAttackPlayers::ShowAvatars()
{
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()})
        Slide(side->Place(), {sideIn * Toward(*side), 0}, 0.25);
}

void GameAttackPlayers::HideAvatars()
{
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()})
        SlideOut(side->Place(), {-sideIn * Toward(*side), 0});
}

// The odds and the dice bonuses

void GameAttackPlayers::ShowDiceStats()
{
    Slide(*_diceStatsTransform, {0, statsIn});
}

void GameAttackPlayers::HideDiceStats()
{
    SlideOut(*_diceStatsTransform, {0, statsOut});
}

// Changes the group's alpha and not its position or active state, so it can run alongside a slide
// of the same panel.
void GameAttackPlayers::FadeDiceStats(float alpha)
{
    Tween::KillAll(*_diceStatsCanvasGroup);
    Tween::Alpha(*_diceStatsCanvasGroup, alpha, 0.25);
}

void GameAttackPlayers::ShowDiceAugments()
{
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()})
        Slide(side->DiceAugmentGroup(), {-200 * Toward(*side), bonusesY});
}

void GameAttackPlayers::HideDiceAugments()
{
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()})
        SlideOut(side->DiceAugmentGroup(), {-800 * Toward(*side), bonusesY});
}

// Builds the rows anew from the flags, one for each that is set, in the fixed order capital, wall,
// zombie. A side without a player gets none, as a row needs the player's colour.
void GameAttackPlayers::UpdateDiceAugments(DiceAugment leftAugments, DiceAugment rightAugments)
{
    for (GameAttackPlayersSideInfo* side : {_leftInfo.Get(), _rightInfo.Get()}) {
        for (const Ref<GameAttackPlayersDiceAugment>& row : side->DiceAugments()) row->Self().Destroy();
        side->DiceAugments().clear();
        const DiceAugment augments = side->IsLeft() ? leftAugments : rightAugments;
        for (DiceAugment one : {DiceAugment::OnCapital, DiceAugment::IsBehindWall, DiceAugment::IsZombie})
            if (Qel::Dice::Has(augments, one) && side->Player()) side->AddDiceAugment().SetData(*side->Player(), one);
    }
    // The number of rows decides how high the panels stand in a wide window.
    Arrange();
}

void GameAttackPlayers::UpdateDiceStats(eDiceRoll diceRolls, int winChance)
{
    _diceModeText->Set(*UICopy::GetDiceRolls(diceRolls));
    _dicePercentText->SetText(winChance < 0 ? "???" : IntUtil::ToString(winChance) + "%");
    _dicePercentText->SetColor(ColorOfChance(winChance));
}

// True dice are never certain; balanced ones are, at the very ends.
int GameAttackPlayers::GetDicePercentage(eDiceRoll diceRolls, float chance)
{
    constexpr float certain = 1e-4f;
    // Written as a negation so that NaN, for which every comparison fails, counts as unknown too.
    if (!(chance >= 0)) return -1;
    const int percentage = int(std::nearbyint(chance * 100));
    if (diceRolls != eDiceRoll::BalancedBlitz) return std::clamp(percentage, 1, 99);
    if (percentage == 0 && chance > certain) return 1;
    if (percentage == 100 && 1 - chance > certain) return 99;
    return percentage;
}

// Matches the range of GetDicePercentage: without balanced dice it ends at 1 and 99, so these
// already count as the limits. With balanced dice 99 is not yet the upper limit, only 100 is. An
// unknown percentage is at neither.
bool GameAttackPlayers::IsPercentageAtLimit(eDiceRoll diceRolls, int percentage, bool isLowerLimit)
{
    if (percentage < 0) return false;
    const int margin = diceRolls == eDiceRoll::BalancedBlitz ? 0 : 1;
    return isLowerLimit ? percentage <= margin : percentage >= 100 - margin;
}

// The pieces on the land

void GameAttackPlayers::UpdateTroopPieces(int countAttack, int countDefend, bool keepOldColours)
{
    _lastAttackCount = countAttack;
    _lastDefendCount = countDefend;
    _lastKeepColors = keepOldColours;
    UpdateTroopPieces();
}

void GameAttackPlayers::UpdateTroopPieces()
{
    if (!GameManager::game() || !CountryAttacker() || !CountryDefender()) return;
    if (!_leftInfo->Player() || !_rightInfo->Player()) return;
    // The counts are kept by role but shown by side, so they are swapped when the attacker stands
    // on the right.
    const bool isAttackerLeft = _leftInfo->Country() == CountryAttacker();
    ShowPieces(*_leftInfo, *_rightInfo, isAttackerLeft ? _lastAttackCount : _lastDefendCount);
    ShowPieces(*_rightInfo, *_leftInfo, isAttackerLeft ? _lastDefendCount : _lastAttackCount);
    GameData::audio().sfx_GameBattleTroopPopin()->Play();
}

// Of three pieces with a count of 2, the pieces 0 and 1 come in and piece 2 goes out.
void GameAttackPlayers::ShowPieces(GameAttackPlayersSideInfo& side, const GameAttackPlayersSideInfo& other, int count)
{
    const auto& pieces = side.TroopPieceAssets();
    for (int i = 0; i < int(pieces.size()); ++i) {
        TroopPieceAsset& piece = *pieces[std::size_t(i)];
        if (!_lastKeepColors) piece.SetColor(side.Player()->Color());
        if (i >= count) {
            piece.AnimateOut();
            continue;
        }
        piece.AnimateIn();
        // Passes the number of loaded pieces and not the count, so those that remain keep their
        // places on the circle when others leave.
        SetTroopPiecePlacement(*side.Country(), *other.Country(), piece, i, int(pieces.size()), side.IsLeft());
    }
}

// With the counts at 0, a loading callback that still arrives sends each piece out instead of in.
void GameAttackPlayers::HideTroopPieces()
{
    _lastAttackCount = _lastDefendCount = 0;
    _leftInfo->UnloadTroopPiece();
    _rightInfo->UnloadTroopPiece();
}

// Puts a piece on its place and turns it by the line between the two lands. The index must be
// below pieceCount, since it picks the entry in turns.
void GameAttackPlayers::SetTroopPiecePlacement(const Territory& country, const Territory& countryTarget,
                                               TroopPieceAsset& piece, int index, int count, bool isLeft)
{
    static constexpr float turns[GameAttackPlayersSideInfo::pieceCount] = {-15, 5, -7}; // not all alike
    const DTroopPiece& row = *piece.Data();
    const bool followsCamera = Settings::CameraAnimations();
    glm::vec3 from = MapDisplay::RestPosition(country), to = MapDisplay::RestPosition(countryTarget);
    // With the swap both sides measure the same line in the same direction and so get the same
    // base yaw. Without it their directions are opposite and the yaws lie 180 degrees apart.
    if (isLeft && followsCamera) std::swap(from, to);
    // The cross product with the up axis gives the level direction at right angles to the line. If
    // from - to is (-1, 0, 0), it is (0, 0, -1) and the yaw is 180; with camera animations 90 are
    // taken off, which leaves 90.
    const glm::vec3 forward = glm::cross(from - to, glm::vec3(0, 1, 0));
    const float yaw = glm::degrees(std::atan2(forward.x, forward.z)) + (followsCamera ? -90 : 0);
    piece.Self().SetLocalPosition(GetTroopPiecePosition(country, countryTarget, index, count) + row.posOffset);
    piece.Self().SetLocalEuler({row.rotOffset.x, yaw + turns[index] + row.rotOffset.y, row.rotOffset.z});
}

// A single piece stands in the middle. Three stand 26 away from it at 0, 120 and 240 degrees, the
// first at (26, 0, 0). The count must be at least 1, as the circle is divided by it.
glm::vec3 GameAttackPlayers::GetDefaultTroopPosition(int idx, int count)
{
    const float radius = count == 1 ? 0 : 26, angle = glm::radians(360.0f / float(count) * float(idx));
    return {radius * std::cos(angle), 0, radius * std::sin(angle)};
}

glm::vec3 GameAttackPlayers::GetTroopPiecePosition(const Territory& territory, const Territory& countryTarget, int idx,
                                                   int count)
{
    constexpr float risen = 27.5f; // the land stands higher while it is fought for
    const DMap* map = MapManager::MapData();
    const glm::vec3 start = MapDisplay::RestPosition(territory) + glm::vec3(0, risen * (map ? map->landRise : 1), 0);
    // A copy, because the places are moved and sorted below and the land's own data must stay as
    // it is.
    std::vector<glm::vec3> places = territory.TerritoryInfo()->troopPositions;
    // A land with two places gives a third piece, idx 2, its spot on the circle instead.
    if (idx >= int(places.size())) return start + GetDefaultTroopPosition(idx, count);
    for (glm::vec3& place : places) place += start;
    const glm::vec3 target = MapDisplay::RestPosition(countryTarget);
    // Sorted by distance to the target, so idx 0 is the place closest to the enemy.
    std::ranges::sort(places, {}, [&](const glm::vec3& place) { return glm::distance(place, target); });
    const glm::vec3& place = places[std::size_t(idx)];
    // The height of the place itself is dropped, so the pieces on a land all start from the raised
    // ground.
    return {place.x, start.y, place.z};
}
