#pragma once
#include "ui/HoverButton.h"

// A button that shrinks a little while it is pressed and grows a little under the pointer.
class DepressButtonScale : public HoverButton {};
