#pragma once

// Notices a player who is far ahead and draws the match out.
class GameControlDetection {};
