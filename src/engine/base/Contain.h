#pragma once
#include <exception>
#include <string_view>

class Object;

// Logs the exception being handled; the same failure from the same place at most once a second, with its count.
void ReportFailure(std::string_view where, const Object* about = nullptr);

// Runs one step, callback or listener so that its failure ends only itself. Says whether it went well.
template <class Call> bool Contain(std::string_view where, const Object* about, Call&& call)
{
    try {
        call();
        return true;
    } catch (...) {
        ReportFailure(where, about);
        return false;
    }
}
