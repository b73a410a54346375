/*
 * Checks the column of players beside the board, first alone on a bare canvas and then on the real
 * match screen. The first test is one long story in which later steps build on the state left by
 * earlier ones: turn, fog, spoken words, emotes, muting, a tall window and a seat taken by an AI.
 * Time passes only through the loop, so how long a bubble stays open can be checked to a tenth of
 * a second. The second test compares the places of seats and pieces in pixels.
 */
#include "Folders.h"
#include "MatchScreenFixture.h"
#include "assets/AssetComponents.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "engine/base/Worker.h"
#include "engine/canvas/Label.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Window.h"
#include "map/BoardModules.h"
#include "map/GameMap.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatComponents.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "screens/game/players/GameChatSidebarPlayerBubble.h"
#include "ui/screens/UIComponents.h"

TEST_F(InterfaceFixture, ThePlayersBesideTheBoard)
{
    Graphics::Init();
    RegisterAssetComponents();
    RegisterUIComponents();
    RegisterGameChatComponents();
    GameData::FindReferences();
    MapsInfo::SetFolder(BuildFolder() + "/assets/boards");
    MapManager::Init();
    GameManager::Init();
    Config::SetSetupGameType(eGameSetupType::localSingle);
    GameManager::Seats seats;
    for (int i = 0; i < 3; ++i) {
        seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
        seats.back()->lobbyIndex = i;
        if (i) seats.back()->SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::none);
    }
    ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
    GameManager::Start();

    Object& canvas = Build("<Canvas name='canvas'/>");
    GameChatSidebar& column = *Layout::Build("game/chatSidebar", &canvas).Get<GameChatSidebar>();
    column.Init();
    column.Enter();
    // The entry is looked up anew at each use and not kept, because the column gives none after
    // Exit.
    auto entry = [&](int seat) { return column.FindMainPlayer(GameManager::players[std::size_t(seat)]); };
    auto troops = [&](int seat) { return entry(seat)->Self().Find("stats/troops")->Get<Label>()->Text(); };
    // Three entries of 145 less 77 make a height of 358.
    EXPECT_EQ(column.Container().Height(), 3 * 145 - 77);

    column.SetTurn(GameManager::players[2]);
    Loop::RunFor(0.5);
    EXPECT_EQ(entry(2)->rectTransform().Width(), 190);
    EXPECT_EQ(entry(0)->rectTransform().Width(), 130);

    EXPECT_EQ(troops(1), std::to_string(GameManager::players[1]->totalUnits()));
    // The flag alone changes no text; the column takes it up in OnUpdateState. Seat 0 is the
    // person at the device and still sees its own troops.
    GameManager::isFogOfWar = true;
    column.OnUpdateState();
    EXPECT_NE(troops(0), "???");
    EXPECT_EQ(troops(1), "???");

    // "one" would end at 1.0 s. "two" begins at 0.9 s and lasts until 1.9 s, so the bubble is open
    // at 1.8 s and closed at 2.0 s.
    column.ShowText("one", *GameManager::players[1], false, 1);
    Loop::RunFor(0.9);
    column.ShowText("two", *GameManager::players[1], false, 1); // for its own full time
    Loop::RunFor(0.9);
    EXPECT_TRUE(entry(1)->Bubble().IsOpen());
    Loop::RunFor(0.2);
    EXPECT_FALSE(entry(1)->Bubble().IsOpen());

    // An emote that is still being loaded doesn't lie over what is said after it.
    column.ShowEmote(*GameData::chatEmote().Item(0), *GameManager::players[2]);
    // The words come before any background work is finished, so the emote arrives in the loop
    // below, when the bubble already says something else.
    column.ShowText("three", *GameManager::players[2], false, 5);
    for (int i = 0; i < 10; ++i) {
        Worker::FinishAll();
        FinishBackground();
        Loop::Step(0.05);
    }
    EXPECT_FALSE(entry(2)->Bubble().Self().Find("back/said/emote")->IsActive());

    // One that is loaded while the last words go is seen all the same.
    entry(2)->Bubble().AnimateOut();
    column.ShowEmote(*GameData::chatEmote().Item(1), *GameManager::players[2]);
    // This step lets the closing go on while the emote is still not loaded. The short steps after
    // it bring the emote in, and the bubble must be open again.
    Loop::Step(0.3);
    for (int i = 0; i < 10; ++i) {
        Worker::FinishAll();
        FinishBackground();
        Loop::Step(0.01);
    }
    EXPECT_TRUE(entry(2)->Bubble().IsOpen());

    // Who is muted says nothing, but one hears that there is news.
    column.Mute(*GameManager::players[1]);
    // Seat 1 is muted and seat 2 is not, so the same request opens one bubble and leaves only a
    // mark on the other avatar.
    for (int seat : {1, 2})
        column.ShowAlliance(AllianceAction::Requested, *GameManager::players[std::size_t(seat)], false);
    EXPECT_FALSE(entry(1)->Bubble().IsOpen());
    EXPECT_TRUE(entry(2)->Bubble().IsOpen());
    EXPECT_TRUE(entry(1)->Avatar().Self().Find("notification")->IsActive());

    // In a tall window words stand below all players, side by side; the oldest make room.
    auto words = [&](int seat) { return entry(seat)->Bubble().Place().Pixels(); };
    Window::SetSize({720, 1280});
    Loop::Step(0.1);
    column.ShowText("Hello", *GameManager::players[0], false, 5);
    column.ShowText("How about an alliance?", *GameManager::players[2], true, 5);
    Loop::RunFor(0.5);
    EXPECT_LT(words(0).high.x, words(2).low.x);
    EXPECT_GT(words(0).low.x, 0);
    EXPECT_LT(words(2).high.x, 720);
    EXPECT_LT(words(0).high.y, entry(2)->rectTransform().Pixels().low.y);
    // This text is too long to fit beside the other two, so the words of seat 0, the oldest, are
    // closed for it.
    column.ShowText("I would rather attack Red with you than with anybody else who plays", *GameManager::players[1],
                    false, 5);
    EXPECT_FALSE(entry(0)->Bubble().IsOpen());
    EXPECT_TRUE(entry(1)->Bubble().IsOpen());

    // An AI that takes a seat is marked.
    auto isMarked = [&] { return entry(0)->Avatar().Self().Find("ai")->IsActive(); };
    EXPECT_FALSE(isMarked());
    GameManager::players[0]->SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::none);
    // The mark, too, follows only when the column is updated.
    column.OnUpdateState();
    EXPECT_TRUE(isMarked());

    // Exit takes the entries away while the players still exist; the canvas goes next, and the
    // match and the map are reset last.
    column.Exit();
    EXPECT_FALSE(entry(1));
    canvas.Destroy();
    GameManager::Init();
    MapManager::Unload();
}

TEST_F(MatchScreenFixture, NoPieceLiesUnderTheSeatWhoseTurnItIs)
{
    Window::SetSize({1080, 1080});
    StartMatch(eGameSetupType::localGroup, 2, 5);
    // Clears announcements left from the start of the match before the column opens.
    Screen().Announcement()->Reset();
    Screen().ChatSidebar()->Open();
    Wait(5);
    const Player* onTurn = GameManager::game()->player();
    const Rectangle& seat = Screen().ChatSidebar()->FindMainPlayer(onTurn)->rectTransform();
    // The right edge of the seat. Only the centre of each piece is compared with it, so a piece
    // may still reach over the edge by less than half its width.
    const float edge = seat.CenterPixel().x + seat.Width() / 2;
    for (const Territory* land : MapManager::Map()->Territories())
        EXPECT_GT(BoardModules::map->Label(*land)->Puck().Place().CenterPixel().x, edge) << land->ID();
}
