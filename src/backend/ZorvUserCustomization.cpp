#include "backend/ZorvUserCustomization.h"
#include "data/DAvatar.h"
#include "data/DDice.h"
#include "data/DFrame.h"
#include "data/DPlayerColor.h"
#include "data/DTroopPiece.h"
#include "engine/base/Json.h"

void ZorvUserCustomization::UpdateContent(const DContent* content)
{
    if (!content) return;
    const std::string chosen(content->id);
    auto other = [&](ContentItemType type, const std::string& present) {
        return content->Category() == type ? chosen : present;
    };
    _looks =
        AvatarData(other(ContentItemType::Avatar, _looks.AvatarID()), other(ContentItemType::Color, _looks.ColorID()),
                   other(ContentItemType::Frame, _looks.FrameID()), other(ContentItemType::Dice, _looks.DiceID()),
                   other(ContentItemType::Troop, _looks.TroopID()));
}

std::string ZorvUserCustomization::Write() const
{
    Json text;
    text["_avatarID"] = _looks.AvatarID();
    text["_colorID"] = _looks.ColorID();
    text["_frameID"] = _looks.FrameID();
    text["_diceID"] = _looks.DiceID();
    text["_troopID"] = _looks.TroopID();
    return text.Write();
}

ZorvUserCustomization ZorvUserCustomization::Read(std::string_view text)
{
    ZorvUserCustomization chosen;
    const Json stored = Json::TryRead(text).value_or(Json());
    auto id = [&](std::string_view key, const std::string& otherwise) {
        std::string found = stored[key].To<std::string>().value_or("");
        return found.empty() ? otherwise : found;
    };
    const AvatarData& usual = chosen._looks;
    chosen._looks =
        AvatarData(id("_avatarID", usual.AvatarID()), id("_colorID", usual.ColorID()), id("_frameID", usual.FrameID()),
                   id("_diceID", usual.DiceID()), id("_troopID", usual.TroopID()));
    return chosen;
}
