#pragma once
#include <functional>
#include <optional>
#include <string_view>

class DAchievements;

// Brings the game's achievements and those at a service together: what is reached on either side is so on the other.
// `isUnlockedThere` answers none for one that the service doesn't know. `gift` is had by everybody who signs in there.
void SyncAchievements(const DAchievements& gift,
                      const std::function<std::optional<bool>(const DAchievements&)>& isUnlockedThere);

// The achievement for links to several services counts this one.
void CountLink(std::string_view service);
