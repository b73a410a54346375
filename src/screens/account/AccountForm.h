#pragma once
#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include <functional>
#include <vector>

class TextField;

// The fields of a page that are filled in together: Tab goes from one to the next, and Return in any of them does what
// the page's main button does.
class AccountForm {
public:
    void SetUp(std::vector<TextField*> fields, std::function<void()> onReturn);
    void Step(); // each frame

    void Clear(); // empties them
    void ShowError(bool isError);
    void GoOn(); // writing, after a Return that didn't lead on

private:
    std::vector<Ref<TextField>> _fields;
    std::vector<EventToken> _tokens;
};
