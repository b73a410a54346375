#pragma once
#include "engine/drawing/Mesh.h"
#include <memory>
#include <string>

// Puts a troop piece together as art/pieces/pieces.xml tells it, in one mesh that looks along -x. Its colours are for
// the shader "piece". The name is one below assets: "pieces/ID.piece"; it throws when there is no such piece.
std::unique_ptr<Mesh> BuildPiece(const std::string& file);
