#pragma once

// A press begins in this frame, wherever it is: of the pointer or a finger, on a TV of the remote.
bool AnyPress();
