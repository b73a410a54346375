#pragma once
#include "data/DContent.h"

// Something to say in a match. Devices send each other the id.
class DChat : public DContent {};
