/*
 * Lists the content of five tables by kind, reports a choice to the backend and translates between
 * a category, its name, its content type and the backend's word for it. Initialize fills the lists
 * from GameData, so the tables have to be loaded by then. Save returns before the backend has
 * answered, and a failure comes later through NotSaved.
 */
#include "backend/inventory/ZorvCustomization.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "data/TranslationData.h"

Event<int> ZorvCustomization::NotSaved;

void ZorvCustomization::Initialize()
{
    // Appends without clearing, so Initialize is meant to run once. The empty avatar is left out,
    // as it is nothing to choose.
    auto all = [](const auto& table, Contents& contents) {
        for (const DContent* content : table)
            if (content != GameData::avatars().None()) contents.push_back(content);
    };
    all(GameData::avatars(), _avatars);
    all(GameData::frame(), _frames);
    all(GameData::playerColor(), _colors);
    all(GameData::dice(), _dice);
    all(GameData::troopPiece(), _troops);
}

std::vector<const DPlayerColor*> ZorvCustomization::AvailableColors() const
{
    // Asked anew at each call, unlike _colors, which also holds colours that aren't available.
    return GameData::playerColor().FindAll([](const DPlayerColor& color) { return color.IsAvailable(); });
}

void ZorvCustomization::Save(CategoryType type, std::string_view id)
{
    auto answer = [](const DServerApi&, int error) {
        // A success is silent; listeners hear of errors only.
        if (error != SUCCESS) NotSaved.Raise(error);
    };
    // ServerCache reads this "type" to decide which waiting call a new one replaces.
    GameData::serverApi().ProfileSetCustomisation()->Call(
        answer, Json::Object{{"type", std::string(GetCategoryType(type))}, {"id", std::string(id)}});
}

ZorvCustomization::CategoryType ZorvCustomization::GetCategory(const DContent* content)
{
    if (!content) return CategoryType::None;
    // TroopConfirmPurchase is left out because it shares its content type with Troop: troop
    // content gives Troop. Content that fits none of the five gives None.
    for (CategoryType category :
         {CategoryType::Avatar, CategoryType::Frame, CategoryType::Color, CategoryType::Dice, CategoryType::Troop})
        if (GetType(category) == content->Category()) return category;
    return CategoryType::None;
}

std::string_view ZorvCustomization::GetCategoryName(CategoryType category)
{
    const auto& texts = TranslationData::copy();
    switch (category) {
    case CategoryType::Avatar:
        return texts.ui_customization_avatar_title()->copy();
    case CategoryType::Frame:
        return texts.ui_customization_frame_title()->copy();
    case CategoryType::Color:
        return texts.ui_customization_color_title()->copy();
    case CategoryType::Dice:
        return texts.ui_customization_dice_title()->copy();
    case CategoryType::Troop:
        return texts.ui_customization_troop_title()->copy();
    // None and TroopConfirmPurchase have no title, so their name is empty.
    default:
        return {};
    }
}

ContentItemType ZorvCustomization::GetType(CategoryType category)
{
    // Indexed by the value of the category, so the order has to follow the enum: 5 and 6 both give
    // Troop.
    static constexpr ContentItemType types[] = {ContentItemType::None,  ContentItemType::Avatar, ContentItemType::Frame,
                                                ContentItemType::Color, ContentItemType::Dice,   ContentItemType::Troop,
                                                ContentItemType::Troop};
    return types[int(category)];
}

std::string_view ZorvCustomization::GetCategoryType(CategoryType category)
{
    // The same order again: Color is 3 and gives "colour". None and TroopConfirmPurchase give an
    // empty text.
    static constexpr std::string_view names[] = {"", "avatar", "frame", "colour", "dice", "troop", ""};
    return names[int(category)];
}
