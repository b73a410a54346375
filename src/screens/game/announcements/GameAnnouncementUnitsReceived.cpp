/*
 * Raises a stage on which the number of new units counts up while small troop pictures drop onto
 * it. Open first calls Close to undo an earlier showing, then fills the texts, sizes the plinth
 * and starts the tweens. MakeRoom has to run before Rise, which uses its _height. A single 3D
 * troop is drawn by _troop, and Step hands its picture to every piece. _isSpotlit and
 * _coversStatus record what was changed outside this announcement, so that Close can put it back.
 */
#include "screens/game/announcements/GameAnnouncementUnitsReceived.h"
#include "assets/Image3D.h"
#include "core/settings/Settings.h"
#include "core/values/IntUtil.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/drawing/Camera.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/hud/GameFooter.h"
#include "screens/game/players/PlayerTroop.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

void GameAnnouncementUnitsReceived::Initialize()
{
    _stage = Get<Rectangle>("stage");
    _unitsLabel = Get<Label>("stage/ring/number");
    _titleLabel = Get<Label>("stage/plinth/title");
    _descriptionLabel = Get<Label>("stage/plinth/description");
    _troop = Get<Image3D>("stage/troop");
    _troop->Initialize("Game Announcement Troop Piece");
    const Object& pieces = *Get("stage/pieces");
    // Runs from the last child to the first, so _pieces[0] is the last child and is the first to
    // fall.
    for (int i = pieces.ChildCount() - 1; i >= 0; --i) {
        _pieces.emplace_back(pieces.Child(i).Get<Image>());
        // The resting height is stored now because Parade later moves the pieces away from it.
        _ground.push_back(_pieces.back()->Place().AnchoredPosition().y);
    }
}

void GameAnnouncementUnitsReceived::Open(const GameAnnouncementCall& call)
{
    Close();
    if (!call.player || !call.unitsReceived) return;
    const Player& player = *call.player;
    // Under fog of war another player's reasons and spotlight are withheld, as they would tell
    // where that player stands.
    const bool isSecret = GameManager::isFogOfWar && !player.isDevice();
    if (player.isDevice()) ::Settings::Vibrate();
    Announcement().SetBackdrop(isSecret ? 0.3f : 0.12f);
    Announcement().SetGlow(false);
    _titleLabel->SetText(UICopy::Row("ui_game_announcement_unitsReceivedTitle")->copy());
    const std::string reasons = isSecret ? "" : Reasons(player, *call.unitsReceived);
    _descriptionLabel->SetText(reasons);
    _descriptionLabel->Self().SetActive(!reasons.empty());
    // The first line already has its room, so only line breaks count, including those within a
    // translated text.
    MakeRoom(int(std::ranges::count(reasons, '\n')));
    if (!isSecret) MapDisplay::SetSpotlight(&player);
    _isSpotlit = !isSecret;
    Announcement().Screen().Footer()->SetStatusVisible(false);
    _coversStatus = true;
    ShowColor(player);
    Parade(player, call.unitsReceived->Total());
    Rise();
    GameData::audio().sfx_GameAnnouncementUnitsReceived()->Play();
}

std::string GameAnnouncementUnitsReceived::Reasons(const Player& player, const UnitHandoutInfo& info)
{
    std::string lines;
    auto add = [&](const std::string& line) { lines += (lines.empty() ? "" : "\n") + line; };
    auto copy = [](const char* key) { return UICopy::Row(key); };
    // The bonuses choose the sentence, but the counts are what it shows. With a capital bonus of 2
    // and a continent bonus of 0, the text names territories and capitals.
    if (info.territoryBonus > 0) {
        if (info.capitalBonus < 1)
            add(copy("ui_game_announcement_unitsReceivedBonusWithT")->Vars(info.territoryCount));
        else if (info.continentBonus < 1)
            add(copy("ui_game_announcement_unitsReceivedBonusWithCT")->Vars(info.territoryCount, info.capitalCount));
        else
            add(copy("ui_game_announcement_unitsReceivedBonusWithCCT")
                    ->Vars(info.territoryCount, info.capitalCount, info.continentCount));
    }
    if (info.zombieBonus > 0) add(copy("ui_game_announcement_unitsReceivedBonusZombies")->Vars(info.zombieBonus));
    // IdxPlayer starts at 0, so index 0 is shown as 1.
    if (info.startingOrderBonus > 0)
        add(copy("ui_game_announcement_unitsReceivedBonusStartingOrder")
                ->Vars(info.startingOrderBonus, player.IdxPlayer() + 1));
    // The count is positive here and is negated for display: 4 removed units appear as -4.
    if (info.RemovedCount() > 0)
        add("<color=red>" + copy("ui_game_announcement_unitsRemovedMaxTroops")->Vars(-info.RemovedCount()) +
            "</color>");
    return lines;
}

void GameAnnouncementUnitsReceived::ShowColor(const Player& player)
{
    const glm::vec4 color = player.PlayerColor().UI(), outline = player.PlayerColor().FontOutline();
    for (const char* part : {"stage/ring/disc", "stage/plinth", "stage/top"}) Get<Graphic>(part)->SetColor(color);
    for (Label* label : {_titleLabel.Get(), _unitsLabel.Get()}) label->OwnMaterial().SetOutline(0.5f, outline);
}

void GameAnnouncementUnitsReceived::Parade(const Player& player, int units)
{
    constexpr double apart = 0.05, fall = 0.3, roll = 0.6;
    constexpr float high = 90, narrow = 1100;
    ShowTroopOf(player, *_troop);

    // A narrow window has room for half of them.
    const int room = UIManager::Width() < narrow ? int(_pieces.size()) / 2 : int(_pieces.size());
    for (int i = 0; i < int(_pieces.size()); ++i) {
        Image& image = *_pieces[std::size_t(i)];
        // With 12 pieces in a narrow window the room is 6: 4 units show 4 pieces and 20 units show
        // 6. The label still counts to the full number.
        image.Self().SetActive(i < std::min(units, room));
        image.SetAlpha(0);
        Rectangle& place = image.Place();
        const float y = _ground[std::size_t(i)];
        place.SetAnchoredY(y + high);
        // The first piece waits 0.25 seconds, just as long as Rise takes, so it falls onto a stage
        // that has arrived. Piece 3 starts at 0.25 + 0.15 = 0.4 seconds, is fully visible at 0.55
        // and lands at 0.7.
        const double wait = 0.25 + apart * i;
        _tweens.push_back(Tween::AnchoredY(place, y, fall).SetDelay(wait).SetEase(Ease::BounceOut));
        _tweens.push_back(Tween::Alpha(image, 1, fall / 2).SetDelay(wait));
    }
    _unitsLabel->SetText("0");
    _tweens.push_back(Tween::Value(0, float(units), roll, [this](float value) {
                          // Adding a half before the cut rounds to the nearest whole number, so
                          // 6.5 shows as 7.
                          _unitsLabel->SetText(IntUtil::ToString(int(value + 0.5f)));
                      }).SetOwner(*this));
}

// More lines make the plinth taller, and lift what stands on it.
void GameAnnouncementUnitsReceived::MakeRoom(int moreLines)
{
    constexpr float plinth = 140, line = 36;
    // Three reasons have two line breaks: _height is 72, the description becomes 108 high and the
    // plinth 212.
    _height = line * float(moreLines);
    _descriptionLabel->Place().SetHeight(line + _height);
    Get<Rectangle>("stage/plinth")->SetHeight(plinth + _height);
}

void GameAnnouncementUnitsReceived::Rise()
{
    constexpr double seconds = 0.25;
    // Starts a full stage height below its usual place and ends at _height, which is 0 for a
    // single line or none.
    _stage->SetAnchoredY(-_stage->Height());
    _tweens.push_back(Tween::AnchoredY(*_stage, _height, seconds).SetEase(Ease::CubicOut));
}

void GameAnnouncementUnitsReceived::Step()
{
    // The picture is fetched anew on each call, and the pieces get null as long as the troop has
    // no camera.
    const Texture* picture = _troop->GetCamera() ? _troop->GetCamera()->Result() : nullptr;
    for (const Ref<Image>& piece : _pieces) piece->SetTexture(picture);
}

void GameAnnouncementUnitsReceived::Close()
{
    TweenerExtentions::KillAll(_tweens);
    // The flags are cleared as they are read, so a second Close leaves alone a spotlight or status
    // that something else has set since.
    if (std::exchange(_isSpotlit, false)) MapDisplay::SetSpotlight(nullptr);
    if (std::exchange(_coversStatus, false)) Announcement().Screen().Footer()->SetStatusVisible(true);
}
