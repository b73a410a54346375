#include "app/random/Referee.h"
#include "app/random/Findings.h"

Referee::Referee(Findings& findings) : _findings(findings) {}

void Referee::Look() {}
