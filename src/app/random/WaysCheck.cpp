#include "app/random/WaysCheck.h"
#include "app/random/Findings.h"

WaysCheck::WaysCheck(Findings& findings, Hand& hand) : _findings(findings), _hand(hand) {}

void WaysCheck::Look() {}
