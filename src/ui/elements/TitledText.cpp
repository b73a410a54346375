/*
 * Splits at the first line break: "A\nB\n\n" gives the title "A" and the body "B". Without a break
 * the body stays empty.
 */
#include "ui/elements/TitledText.h"

TitledText::TitledText(const std::string& text) : title(text.substr(0, text.find('\n')))
{
    if (title.size() < text.size()) body = text.substr(title.size() + 1);
    body.erase(body.find_last_not_of('\n') + 1);
}
