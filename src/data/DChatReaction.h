#pragma once
#include "data/DChatEmoji.h"

// A picture that answers a message.
class DChatReaction : public DChatEmoji {};
