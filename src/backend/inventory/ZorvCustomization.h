/*
 * Declares the module that holds the content players can wear, by category, and tells the backend
 * of a choice. The lists stay empty until Initialize has run.
 */
#pragma once
#include "backend/ZorvModule.h"
#include "data/ContentItemType.h"
#include "engine/base/Event.h"
#include <string_view>
#include <vector>

class DContent;
class DPlayerColor;

// What players can wear.
class ZorvCustomization final : public ZorvModule {
public:
    // The values are indices into the tables of GetType and GetCategoryType, so a new category
    // needs an entry at the same place in both.
    enum class CategoryType {
        None = 0,
        Avatar = 1,
        Frame = 2,
        Color = 3,
        Dice = 4,
        Troop = 5,
        TroopConfirmPurchase = 6,
    };
    using Contents = std::vector<const DContent*>;

    const Contents& Avatars() const { return _avatars; }
    const Contents& Frames() const { return _frames; }
    const Contents& Colors() const { return _colors; }
    const Contents& Dice() const { return _dice; }
    const Contents& Troops() const { return _troops; }
    // Builds a new list at each call.
    std::vector<const DPlayerColor*> AvailableColors() const; // to the player of this device

    void Save(CategoryType type, std::string_view id); // tells the backend what the player wears now
    // Static, so listeners can subscribe without having the module.
    static Event<int> NotSaved;                        // the error

    // Gives None for null.
    static CategoryType GetCategory(const DContent* content);
    static std::string_view GetCategoryName(CategoryType category);
    static ContentItemType GetType(CategoryType category);
    static std::string_view GetCategoryType(CategoryType category); // as the backend calls it

    void Initialize() override;

private:
    // Pointers to entries of the GameData tables, which have to outlive this module.
    Contents _avatars, _frames, _colors, _dice, _troops;
};
