#pragma once
#include <string>
#include <string_view>

// The answer of a time server (SNTP) to a question in one packet; empty when it is no question.
std::string TimeAnswer(std::string_view question);
