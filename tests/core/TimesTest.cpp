/*
 * Checks the clock side of the program: turning ticks into Unix seconds and back, replacing the
 * device clock by a time server's answer, the lifetime of stored dates, and the moments at which
 * coroutine waits resume. TimeServer answers one datagram from its own thread, after pointing the
 * configuration at its port. Time moves by Loop::Step, so tests reset the loop and then step by
 * exact seconds. Loop, NetworkTime and Config are shared by the whole process, which is why the
 * fixture and the server's destructor initialise them again.
 */
#include "LocalSocket.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "core/objects/ToolsCoroutine.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/DateTimeHelpers.h"
#include "engine/base/Clock.h"
#include "engine/scene/Loop.h"
#include <cmath>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>

namespace {
// Ticks of 100 nanoseconds: 86,400 seconds times 10,000,000.
constexpr int64_t day = 864'000'000'000;

// Answers one question with the packet.
class TimeServer : LocalSocket {
public:
    explicit TimeServer(std::string packet) : LocalSocket(SOCK_DGRAM)
    {
        // The process number keeps test processes that run side by side from overwriting each
        // other's file.
        std::string services = testing::TempDir() + "time-server" + std::to_string(getpid()) + ".json";
        // The stream is a temporary, so the file is written out and closed at the end of this
        // statement, before ReadServices opens it.
        std::ofstream(services) << R"({"timeServer":"127.0.0.1:)" << port << "\"}";
        Config::ReadServices(services);
        // The packet is captured by copy because the constructor's parameter is gone by the time
        // the question arrives.
        _thread = std::jthread([this, packet] {
            char question[64];
            sockaddr_in from{};
            socklen_t length = sizeof from;
            // Only a question of 48 bytes that starts with 27 gets an answer; after another one
            // the thread simply ends.
            if (recvfrom(number, question, sizeof question, 0, reinterpret_cast<sockaddr*>(&from), &length) == 48 &&
                question[0] == 27)
                sendto(number, packet.data(), packet.size(), 0, reinterpret_cast<sockaddr*>(&from), length);
        });
    }
    // The configuration is reset first; then the jthread member joins, before the base class with
    // the socket is destroyed.
    ~TimeServer() { Config::Init(); }

private:
    std::jthread _thread;
};

// Writes both numbers with the highest byte first, seconds into bytes 40 to 43 and the fraction
// into 44 to 47. 4102444800 is 0xF4865700 and becomes F4 86 57 00; a fraction of 0x80000000 is
// half of 2^32, so half a second.
std::string Packet(uint32_t seconds, uint32_t fraction)
{
    std::string packet(48, '\1');
    for (int i = 0; i < 4; ++i) {
        packet[std::size_t(40 + i)] = char(seconds >> (24 - 8 * i));
        packet[std::size_t(44 + i)] = char(fraction >> (24 - 8 * i));
    }
    return packet;
}

class NetworkTimeTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        Loop::Step(1);
        NetworkTime::Init();
    }
    void TearDown() override { NetworkTime::Init(); }
};
} // namespace

TEST(DateTimeHelpersTest, EachFormBecomesTheOther)
{
    constexpr int64_t epoch = DateTimeHelpers::Epoch, boundary = 10'000'000'000'000;
    // A small number is taken for seconds already, so 86400 comes back unchanged. The boundary
    // itself counts as ticks and, lying long before 1970, gives a negative result.
    for (auto [ticks, seconds] : {std::pair(int64_t(86400), int64_t(86400)),
                                  {epoch, 0},
                                  {epoch + day, 86400},
                                  {boundary, (boundary - epoch) / 10'000'000}})
        EXPECT_EQ(DateTimeHelpers::TicksToUnixTime(ticks), seconds);
    EXPECT_EQ(DateTimeHelpers::UnixTimeToTicks(86400), epoch + day);
    // The flag takes one second, 10,000,000 ticks, off the result.
    EXPECT_EQ(DateTimeHelpers::UnixTimeToTicks(86400, true), epoch + day - 10'000'000);
    EXPECT_EQ(DateTimeHelpers::UnixTimeToTicks(epoch + 5), epoch + 5);

    // The result is rounded to whole milliseconds: 0.0625 seconds are 62.5 ms, which become 63 ms
    // or 630,000 ticks.
    EXPECT_EQ(DateTimeHelpers::UnixTimestampToUTCDateTime(0.0625).Ticks(), epoch + 630'000);
    // What no date can hold gives the default DateTime: 3e11 seconds already lie past the year
    // 9999, and NaN fits no range.
    for (double never : {1e20, -1e20, 9.5e11, 3e11, double(NAN)}) {
        EXPECT_EQ(DateTimeHelpers::UnixTimestampToUTCDateTime(never), DateTime());
        EXPECT_EQ(DateTimeHelpers::UnixTimestampToLocalDateTime(never), DateTime());
    }
}

TEST_F(NetworkTimeTest, AWrongDeviceClockDoesNotCount)
{
    EXPECT_EQ(NetworkTime::UtcNow(), Clock::UtcNow());
    {
        // 1 January 2030, and half a second.
        TimeServer server(Packet(4102444800u, 0x80000000));
        EXPECT_TRUE(NetworkTime::UpdateNetworkTime());
    }
    EXPECT_TRUE(NetworkTime::HasInitialized());
    EXPECT_EQ(NetworkTime::UtcStart(), DateTime(2030, 1, 1) + TimeSpan::FromSeconds(0.5));
    Loop::Step(100);
    EXPECT_NEAR((NetworkTime::UtcNow() - NetworkTime::UtcStart()).TotalSeconds(), 100, 1);

    // The server has left its scope, so nobody answers this question.
    EXPECT_FALSE(NetworkTime::UpdateNetworkTime()); // the answer before stays
    EXPECT_TRUE(NetworkTime::HasInitialized());
    EXPECT_EQ(NetworkTime::UtcNow().Year(), 2030);
}

TEST_F(NetworkTimeTest, OnlyAWholeAnswerCounts)
{
    // Zero seconds, one byte too few and an empty datagram are each refused, and the device clock
    // stays in use.
    for (const std::string& packet : {Packet(0, 0), Packet(4102444800u, 0).substr(0, 47), std::string()}) {
        TimeServer server(packet);
        EXPECT_FALSE(NetworkTime::UpdateNetworkTime());
        EXPECT_FALSE(NetworkTime::HasInitialized());
        EXPECT_EQ(NetworkTime::UtcNow(), Clock::UtcNow());
    }
    TimeServer server(Packet(1, 0)); // the count began anew in 2036
    EXPECT_TRUE(NetworkTime::UpdateNetworkTime());
    EXPECT_EQ(NetworkTime::UtcStart().Year(), 2036);
}

TEST_F(NetworkTimeTest, TheQuestionRunsInTheBackground)
{
    TimeServer server(Packet(4102444800u, 0));
    NetworkTime::StartUpdateNetworkTime();
    EXPECT_FALSE(NetworkTime::HasInitialized());
    // Real sleep gives the server's thread time to answer, and a step of 0 runs the loop without
    // moving its time. The count ends a hopeless wait after about a minute.
    for (int i = 0; i < 60000 && !NetworkTime::HasInitialized(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Loop::Step(0);
    }
    EXPECT_EQ(NetworkTime::UtcNow().Year(), 2030);
}

TEST_F(NetworkTimeTest, RemembersAnOnlineMatchForADayAndARefusalForAnHour)
{
    CachedPrefs::DeleteAll();
    EXPECT_FALSE(Settings::IsLastOnlineGameValid());
    Settings::StoreLastOnlineGame("room");
    Settings::SetLastSupportCallExceededDate(NetworkTime::UtcNow());
    // The refusal still holds at exactly 3600 seconds and is over at 3601. The match is still
    // known at 82,801 seconds and forgotten at 86,401, just past a day.
    Loop::Step(3600);
    EXPECT_FALSE(Settings::canSendSupportCall());
    Loop::Step(1);
    EXPECT_TRUE(Settings::canSendSupportCall());
    Loop::Step(22 * 3600);
    EXPECT_TRUE(Settings::IsLastOnlineGameValid());
    Loop::Step(3600);
    EXPECT_FALSE(Settings::IsLastOnlineGameValid());
    Settings::StoreLastOnlineGame("room");
    Settings::ClearLastOnlineGame();
    EXPECT_FALSE(Settings::IsLastOnlineGameValid());
}

namespace {
// Notes the elapsed time at each check and -1 once the wait is over. The comma operator lets the
// condition record before it compares.
Routine Poll(std::vector<double>* checks, double holdsAt)
{
    double start = Clock::Real();
    co_await ToolsCoroutine::WaitForPoll(
        [=] { return checks->push_back(Clock::Real() - start), Clock::Real() - start >= holdsAt; }, 1, 2);
    checks->push_back(-1);
}

Routine Pause(int* steps)
{
    co_await ToolsCoroutine::WaitForRealSeconds(2);
    ++*steps;
    co_await ToolsCoroutine::WaitForSeconds(2);
    ++*steps;
    co_await ToolsCoroutine::WaitForEndOfFrame();
    ++*steps;
}
} // namespace

TEST(ToolsCoroutineTest, PollsOnceAPeriodAndGivesUp)
{
    Loop::Reset();
    std::vector<double> never, atOnce;
    RoutineHandle one, other;
    one.Start(Loop::Host(), Poll(&never, 100));
    other.Start(Loop::Host(), Poll(&atOnce, 0));
    for (int i = 0; i < 16; ++i) Loop::Step(0.25);
    // The first check comes with the first step at 0.25, the next at the full seconds 1 and 2. At
    // 2 the time limit ends the wait although the condition would need 100.
    EXPECT_EQ(never, (std::vector<double>{0.25, 1, 2, -1}));
    EXPECT_EQ(atOnce, (std::vector<double>{0.25, -1}));
}

TEST(ToolsCoroutineTest, APausedGameHoldsItsOwnSecondsOnly)
{
    Loop::Reset();
    int steps = 0;
    RoutineHandle run;
    // With a scale of 0 only real seconds pass, so ten steps finish the first wait and leave the
    // second one untouched.
    Clock::SetScale(0);
    run.Start(Loop::Host(), Pause(&steps));
    for (int i = 0; i < 10; ++i) Loop::Step(1);
    EXPECT_EQ(steps, 1);
    Clock::SetScale(1);
    for (int i = 0; i < 2; ++i) Loop::Step(1);
    EXPECT_EQ(steps, 2);
    // The wait for the end of the frame began in the step before and needs one more, even one of
    // no length.
    Loop::Step(0);
    EXPECT_EQ(steps, 3);
    Loop::Reset();
}
