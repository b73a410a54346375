#pragma once

class Image3D;
class Player;

// Shows the troop piece of a player in an element, in the player's colour.
void ShowTroopOf(const Player& player, Image3D& image);
