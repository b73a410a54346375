#pragma once
#include "engine/drawing/Picture.h"
#include <memory>
#include <string>
#include <vector>

// An emote is a drawing (art/emotes, SVG) whose groups move:
//
//   <svg data-length="1.5" …>                                    seconds of one round
//       <g data-at="100 170" data-move="turn: 0 -8 0.5 8 1 -8; show: 0 0 0.2 1">
//
// A motion is shares of the round with the value at each: x, y, turn (degrees) and scale, both around "data-at", and
// show (0 to 1).
class EmoteDrawing {
public:
    static constexpr int Framerate = 12;

    static EmoteDrawing Load(const std::string& path); // throws when it can't be read
    ~EmoteDrawing();
    EmoteDrawing(EmoteDrawing&&) noexcept;

    int FrameCount() const;
    glm::ivec2 FrameSize() const;     // in pixels
    Picture Frame(int frame) const;   // on any thread
    Picture Sheet(int columns) const; // all of them, the first in the upper left corner

private:
    EmoteDrawing();
    struct Document;
    std::unique_ptr<Document> _document;
    float _length = 1;
    glm::vec2 _size{200};
};
