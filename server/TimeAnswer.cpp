#include "server/TimeAnswer.h"
#include <chrono>
#include <cstdint>

namespace {
constexpr std::size_t packetSize = 48, sentByAsker = 40;
constexpr int client = 3, server = 4;
constexpr uint64_t from1900To1970 = 2208988800;

void Put(std::string& packet, std::size_t at, uint64_t time)
{
    for (int i = 7; i >= 0; --i, time >>= 8) packet[at + std::size_t(i)] = char(time & 255);
}
} // namespace

std::string TimeAnswer(std::string_view question)
{
    if (question.size() < packetSize || (question[0] & 7) != client) return {};
    using namespace std::chrono;
    uint64_t nanoseconds = uint64_t(system_clock::now().time_since_epoch() / 1ns);
    uint64_t now = (nanoseconds / 1000000000 + from1900To1970) << 32 | (nanoseconds % 1000000000 << 32) / 1000000000;

    std::string answer(packetSize, '\0');
    answer[0] = char((question[0] & 0x38) | server); // in the asker's version
    answer[1] = 3;                                   // as exact as a clock that others set
    answer[2] = question[2];
    answer[3] = -20; // it counts microseconds
    answer.replace(12, 4, "LOCL");
    Put(answer, 16, now);                                   // last set
    answer.replace(24, 8, question.substr(sentByAsker, 8)); // so that the asker knows its question
    Put(answer, 32, now);                                   // asked
    Put(answer, 40, now);                                   // answered
    return answer;
}
