#pragma once
#include <string>
#include <string_view>

// Where a file lies that the program reads at run time: "shaders/canvas.glsl" in the folder assets beside the executable.
std::string AssetFile(std::string_view name);
