/*
 * Keeps the looks as one AvatarData that is rebuilt whole at every change. UpdateContent swaps a
 * single id, while Parse and Fields go through SetIds, which fills empty ids with defaults.
 */
#include "backend/account/ZorvUserCustomization.h"
#include "core/values/DictionaryUtil.h"
#include "data/DAvatar.h"
#include "data/DDice.h"
#include "data/DFrame.h"
#include "data/DPlayerColor.h"
#include "data/DTroopPiece.h"
#include "data/GameData.h"

void ZorvUserCustomization::UpdateContent(const DContent* content)
{
    if (!content) return;
    const std::string chosen(content->id);
    auto other = [&](ContentItemType type, const std::string& present) {
        return content->Category() == type ? chosen : present;
    };
    // Only the id of the content's own category is replaced: dice change DiceID and keep the other
    // four. Content of a category not named here leaves the looks as they were.
    _looks =
        AvatarData(other(ContentItemType::Avatar, _looks.AvatarID()), other(ContentItemType::Color, _looks.ColorID()),
                   other(ContentItemType::Frame, _looks.FrameID()), other(ContentItemType::Dice, _looks.DiceID()),
                   other(ContentItemType::Troop, _looks.TroopID()));
}

void ZorvUserCustomization::Parse(const Json& reply)
{
    auto id = [&](std::string_view key) { return DictionaryUtil::Get<std::string>(reply, key); };
    SetIds({id("avatar"), id("colour"), id("frame"), id("dice"), id("troop")});
}

ZorvUserCustomization::Ids ZorvUserCustomization::GetIds() const
{
    return {_looks.AvatarID(), _looks.ColorID(), _looks.FrameID(), _looks.DiceID(), _looks.TroopID()};
}

void ZorvUserCustomization::SetIds(Ids ids)
{
    const AvatarData usual;
    auto either = [](std::string& id, const std::string& otherwise) { return id.empty() ? otherwise : std::move(id); };
    // The avatar's fallback is this one, while the other four fall back to what a fresh AvatarData
    // holds.
    const std::string unknownFace(GameData::avatars().AVATAR22MYSTERY()->id);
    _looks = AvatarData(either(ids.avatar, unknownFace), either(ids.color, usual.ColorID()),
                        either(ids.frame, usual.FrameID()), either(ids.dice, usual.DiceID()),
                        either(ids.troop, usual.TroopID()));
}
