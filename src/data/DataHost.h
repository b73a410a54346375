#pragma once
#include <string_view>

// What the rows of the tables ask the modules above. Without these only the free content is there, and nothing sounds.
class DataHost {
public:
    virtual ~DataHost() = default;
    virtual bool HasItem(std::string_view contentID) const; // the player's inventory does
    virtual bool IsMapAvailable(std::string_view mapID) const;
    virtual bool IsFreeMap(std::string_view mapID) const { return false; } // for a while, to all

    static DataHost& Get();
    static void Set(DataHost* host); // none gives back the one without modules
};
