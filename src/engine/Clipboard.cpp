/*
 * Reads and writes the system's clipboard while a window is open, else a string of the program's
 * own.
 */
#include "engine/Clipboard.h"
#include "engine/Window.h"
#include <SDL2/SDL.h>

namespace {
std::string own; // without a window
}

std::string Clipboard::Text()
{
    if (!Window::IsOpen()) return own;
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    // SDL leaves the text to its caller to free.
    SDL_free(text);
    return copy;
}

void Clipboard::SetText(const std::string& text)
{
    own = text;
    if (Window::IsOpen()) SDL_SetClipboardText(text.c_str());
}
