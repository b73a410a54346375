/*
 * Checks how messages, alliances and automation travel between three players and what of them is
 * shown. The test class is the TalkHost itself: its Show methods note the sender and the content,
 * and TakeSeen returns these notes and empties them. Meet comes first in each test, since it fills
 * the room, seats the players and sets the host for the talk. After that the guests send raw calls
 * with Call, while this player acts through Network::Chat and Network::Alliance, and what goes out
 * appears in ben.heard once the relay has run.
 */
#include "RoomFixture.h"
#include "match/host/MatchScreen.h"
#include "match/state/GameState.h"
#include "network/match/NetworkZorv.h"
#include "network/talk/TalkHost.h"
#include <fmt/format.h>

using testing::ElementsAre;
using testing::IsEmpty;
using Target = RelayClient::Target;

namespace {
// This player's match with Ben and Carl; their seats stand in that order.
class TalkTest : public RoomTest, protected TalkHost {
protected:
    // Either this player makes the room or Ben does. Ben is already inside in the second case, so
    // the loop lets only those join who have no room yet.
    void Meet(bool isHost = true)
    {
        if (isHost)
            Host();
        else
            JoinRoomOf(ben);
        for (Guest* guest : {&ben, &carl}) {
            relay.Run(1);
            if (!guest->client.Room()) guest->client.Join(NetworkManager::room()->name);
            relay.Run(1);
        }
        // Ben and Carl are looked up by device, because the order in the room depends on who made
        // it. This player has seat 0 even when Ben came first.
        Play(
            {&NetworkManager::player(), NetworkManager::GetPlayer(ben.device), NetworkManager::GetPlayer(carl.device)});
        NetworkZorv::Initialize();
        TalkHost::Set(this);
    }
    // Runs the relay as well, so the effect of the call can be checked right after it.
    void Call(Guest& guest, int view, const char* name, Json::List args)
    {
        guest.client.Call(view, name, Target::Others, std::move(args));
        relay.Run(0.3);
    }
    // Tells what the first seat holds about the second. The other direction is kept separately, so
    // the order of the arguments matters.
    static AllianceState Between(int one, int other) { return Seat(one).GetSocialInfo(&Seat(other))->allianceState; }
    std::vector<std::string> TakeSeen() { return std::exchange(_seen, {}); }

    void ShowEmoji(const DChatEmoji& data, const Player& sender) override { Add(sender, data.id); }
    void ShowEmote(const DChatEmote& data, const Player& sender) override { Add(sender, data.id); }
    void ShowMessage(const DChatMessage& data, const Player& sender) override { Add(sender, data.id); }
    void ShowAttack(const Player& sender, const Player&, const Player& attacked) override
    {
        Add(sender, "attack " + attacked.Name());
    }
    void ShowReaction(const DChatEmoji& data, const Player& sender) override { Add(sender, data.id); }
    void ShowAlliance(AllianceAction action, const Player& sender, bool fromAutomation) override
    {
        // The number is that of the action: 1 is a request, 3 a refusal and 4 a break. "away"
        // marks what automation caused.
        Add(sender, fmt::format("alliance {}{}", int(action), fromAutomation ? " away" : ""));
    }
    // Leaves the text itself out so that the tests don't depend on its wording.
    void ShowText(std::string_view, const Player& player, bool, float) override { Add(player, "was left"); }

    Guest ben{relay, 2}, carl{relay, 3};

private:
    void Add(const Player& sender, std::string_view what)
    {
        _seen.push_back(fmt::format("{}: {}", sender.Name(), what));
    }
    std::vector<std::string> _seen;
};
} // namespace

TEST_F(TalkTest, OneHearsWhatIsSaidToAllAndToOneself)
{
    Meet();
    Network::Chat().SendMessage(*GameData::chatMessage().message_thanks());
    // The own message is shown at once, before the relay has run.
    EXPECT_THAT(TakeSeen(), ElementsAre("A: message_thanks"));
    relay.Run(0.3);
    EXPECT_EQ(ben.heard.back(), R"(RPC_SendMessage["message_thanks",0])");

    // The second argument is the seat that speaks. Ben has seat 1, so the call in Carl's name is
    // dropped, and so is the one with an unknown emoji.
    Call(ben, 2, "RPC_SendEmoji", {"emoji_laugh", 1});
    Call(ben, 2, "RPC_SendEmoji", {"emoji_laugh", 2}); // as if Carl had said it
    Call(ben, 2, "RPC_SendEmoji", {"emoji_unknown", 1});
    EXPECT_THAT(TakeSeen(), ElementsAre("B: emoji_laugh"));

    // The seats are the speaker, the one spoken to and the one to be attacked: {1, 2, 0} is meant
    // for Carl, while {1, 0, 2} asks this player to attack C.
    Call(ben, 2, "RPC_SendAttack", {1, 2, 0});
    Call(ben, 2, "RPC_SendReaction", {"reaction_heart", 1, 2});
    EXPECT_THAT(TakeSeen(), IsEmpty()) << "it was for Carl";
    Call(ben, 2, "RPC_SendAttack", {1, 0, 2});
    Call(ben, 2, "RPC_SendReaction", {"reaction_heart", 1, 0});
    EXPECT_THAT(TakeSeen(), ElementsAre("B: attack C", "B: reaction_heart"));
}

TEST_F(TalkTest, NobodyIsHeardWhereTheMatchIsNotShown)
{
    struct : MatchScreen {
        bool IsCurrent() const override { return false; }
    } elsewhere;
    Meet();
    MatchHost::Set(&elsewhere);
    Call(ben, 2, "RPC_SendMessage", {"message_thanks", 1});
    Call(ben, 2, "RPC_SendReaction", {"reaction_heart", 1, 0});
    Call(ben, 2, "RPC_SendAttack", {1, 0, 2});
    // Taken back before the local screen goes. The cast is needed because Set has several
    // overloads and a bare null wouldn't tell which is meant.
    MatchHost::Set(static_cast<MatchScreen*>(nullptr));
    EXPECT_THAT(TakeSeen(), IsEmpty());
}

TEST_F(TalkTest, WhoIsMutedIsNotHeard)
{
    Meet();
    NetworkChat& chat = Network::Chat();
    chat.ToggleMuted(Seat(1));
    Call(ben, 2, "RPC_SendMessage", {"message_thanks", 1});
    Call(ben, 2, "RPC_SendReaction", {"reaction_heart", 1, 0});
    Call(carl, 2, "RPC_SendMessage", {"message_thanks", 2});
    EXPECT_THAT(TakeSeen(), ElementsAre("C: message_thanks"));

    chat.ToggleMuted(Seat(2));
    // Asked without a seat, this is about all the others together, so two muted seats aren't
    // enough while seat 3 can be heard.
    EXPECT_FALSE(chat.IsMuted());
    chat.ToggleMuted(Seat(3));
    EXPECT_TRUE(chat.IsMuted()) << "one by one they are all";
    // Without a seat the call turns everything round: as all are muted, it lets all be heard, and
    // the next one mutes them again. The own seat 0 is left out.
    chat.ToggleMuted();
    EXPECT_FALSE(chat.IsMuted(Seat(1)));
    chat.ToggleMuted();
    EXPECT_TRUE(chat.IsMuted());
    EXPECT_FALSE(chat.IsMuted(Seat(0)));
}

TEST_F(TalkTest, NobodyBecomesAnAllyUnasked)
{
    Meet();
    using enum AllianceState;
    // Nobody has asked Ben, so his acceptance must change nothing.
    Call(ben, 3, "RPC_AcceptAllianceRequest", {1, 0});
    EXPECT_EQ(Between(0, 1), None);
    Network::Alliance().SendAllianceRequest(Seat(0), Seat(1));
    EXPECT_EQ(Between(0, 1), Sent);
    Call(ben, 3, "RPC_RejectAllianceRequest", {1, 0});
    EXPECT_EQ(Between(0, 1), None);
    // The refusal is counted with the one who refused, so it is read from Ben's side and not from
    // this player's.
    EXPECT_EQ(Seat(1).GetSocialInfo(&Seat(0))->allianceRejectCount, 1);
    relay.Run(0.3);
    // Emptied so that a second request would be the only entry. It comes right after the refusal
    // and must not be sent.
    ben.heard.clear();
    Network::Alliance().SendAllianceRequest(Seat(0), Seat(1));
    relay.Run(0.3);
    EXPECT_THAT(ben.heard, IsEmpty()) << "too soon";

    Call(ben, 3, "RPC_SendAllianceRequest", {1, 0});
    Network::Alliance().AcceptAllianceRequest(Seat(0), Seat(1));
    EXPECT_TRUE(Seat(1).HasAlliance(&Seat(0)));
    // These are Ben's refusal and then his request. His groundless acceptance and this player's
    // own steps leave no note.
    EXPECT_THAT(TakeSeen(), ElementsAre("B: alliance 3", "B: alliance 1"));
    Call(ben, 3, "RPC_BreakAlliance", {1, 0, false});
    EXPECT_EQ(Between(0, 1), None);
    EXPECT_THAT(TakeSeen(), ElementsAre("B: alliance 4"));
}

TEST_F(TalkTest, TwoWhoAskEachOtherAtOnceCanBothAccept)
{
    Meet();
    for (bool isOwnFirst : {true, false}) { // as this device and as Ben's hears it
        // Puts the last request back in time, since the second round would otherwise be held back
        // as too soon.
        Seat(0).GetSocialInfo(&Seat(1))->lastAllianceRequestTime = -30;
        if (isOwnFirst) Network::Alliance().SendAllianceRequest(Seat(0), Seat(1));
        Call(ben, 3, "RPC_SendAllianceRequest", {1, 0});
        if (!isOwnFirst) Network::Alliance().SendAllianceRequest(Seat(0), Seat(1));
        // The requests have crossed, and in both orders Ben's acceptance must still count, or one
        // device would see an alliance and the other none.
        Call(ben, 3, "RPC_AcceptAllianceRequest", {1, 0});
        EXPECT_EQ(Between(0, 1), AllianceState::Active);
        Network::Alliance().BreakAlliance(Seat(0), Seat(1), false);
    }
}

TEST_F(TalkTest, AMoveDoesNotUndoAnAlliance)
{
    Meet();
    const std::string before = GameState::players();
    Call(ben, 3, "RPC_SendAllianceRequest", {1, 0});
    Network::Alliance().AcceptAllianceRequest(Seat(0), Seat(1));
    // The state was written before the alliance and knows nothing of it. Taking it in must leave
    // the alliance as it is.
    NetworkZorv::TakeState(before, {});
    EXPECT_EQ(Between(0, 1), AllianceState::Active);
}

// Who is out may go back to the board and watch.
TEST_F(TalkTest, AlliancesAreKnownWhereTheMatchIsNotShown)
{
    struct : MatchScreen {
        bool IsCurrent() const override { return false; }
    } elsewhere;
    Meet(false);
    MatchHost::Set(&elsewhere);
    // An alliance between two others is followed here too, not just those of this player.
    Call(ben, 3, "RPC_SendAllianceRequest", {1, 2});
    Call(carl, 3, "RPC_AcceptAllianceRequest", {2, 1});
    Call(ben, 3, "RPC_SendAllianceRequest", {1, 0});
    Call(ben, 6, "RPC_SyncAutomation", {2, true});
    MatchHost::Set(static_cast<MatchScreen*>(nullptr));
    // What the calls change is kept although nothing was shown, so the board is right when the
    // player returns to it.
    EXPECT_EQ(Between(1, 2), AllianceState::Active);
    EXPECT_TRUE(Seat(2).IsCurrentlyAutomated());
    EXPECT_THAT(TakeSeen(), IsEmpty());
}

TEST_F(TalkTest, WhoIsAwayLosesAlliesAndHearsOfItAfterwards)
{
    Meet();
    Call(ben, 3, "RPC_SendAllianceRequest", {1, 0});
    Network::Alliance().AcceptAllianceRequest(Seat(0), Seat(1));
    Call(carl, 3, "RPC_SendAllianceRequest", {2, 1});
    // Throws away the notes so far so that the checks below see just what the automation causes.
    TakeSeen();
    ben.heard.clear();
    // Ends Ben's alliance with this player and clears the request from Carl that he hadn't
    // answered.
    Seat(1).StartAutomation(false);
    EXPECT_THAT(TakeSeen(), ElementsAre("B: alliance 4 away"));
    EXPECT_EQ(Between(2, 1), AllianceState::None);
    Seat(1).StopAutomation();
    relay.Run(0.3);
    // The order matters: the alliances end and their list goes out before the automation is
    // announced. The warning follows when Ben returns, ahead of the message that he is back. The
    // list names just seat 0, since Carl had only asked.
    EXPECT_THAT(ben.heard, ElementsAre("RPC_BreakAlliance[1,0,true]", "RPC_ClearAlliance[1,2]",
                                       R"(RPC_SyncAutomatedBrokenAlliances[1,"0"])", "RPC_SyncAutomation[1,true]",
                                       R"(RPC_WarnAutomatedBrokenAlliances[1,"0"])", "RPC_SyncAutomation[1,false]"));
}

TEST_F(TalkTest, WhoComesBackHearsWhichAlliancesBroke)
{
    Meet(false);
    Call(ben, 3, "RPC_WarnAutomatedBrokenAlliances", {2, "1"});
    EXPECT_THAT(TakeSeen(), IsEmpty()) << "it was Carl who was away";
    // The first argument is the seat that was away, the second lists who left it. Seat 1 is Ben;
    // "x" is no number and 9 has no seat, so both are passed over without spoiling the rest.
    Call(ben, 3, "RPC_WarnAutomatedBrokenAlliances", {0, "1,x,9"});
    EXPECT_THAT(TakeSeen(), ElementsAre("B: was left"));
}
