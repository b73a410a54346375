#include "app/random/MatchScreenCheck.h"
#include "app/random/Findings.h"

MatchScreenCheck::MatchScreenCheck(Findings& findings) : _findings(findings) {}

void MatchScreenCheck::Look() {}
