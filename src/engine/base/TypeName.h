#pragma once
#include <string>
#include <typeinfo>

// The name of a class as its source writes it: "OverlayPopup".
std::string TypeName(const std::type_info& type);
