#pragma once
#include <string>

class Object;

// How the log calls an object. The scene fills it in, so that a program without one can log, too.
extern std::string (*objectPath)(const Object& object);
