#pragma once

// Makes the players beside the board known to layouts.
void RegisterGameChatComponents();
