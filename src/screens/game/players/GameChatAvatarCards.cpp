/*
 * Writes a player's card count onto a label and hides the whole component at zero or below; the
 * card's picture is set apart, so either can change alone.
 */
#include "screens/game/players/GameChatAvatarCards.h"
#include "core/values/IntUtil.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/UIExtension.h"

void GameChatAvatarCards::Initialize(int count)
{
    UIExtension::SetVisible(*this, count > 0);
    _cardsLabel->SetText(IntUtil::ToString(count));
}

void GameChatAvatarCards::UpdateSprite(Sprite* cardSprite)
{
    _singleIcon->SetSprite(cardSprite);
}

void GameChatAvatarCards::Read(const LayoutNode& settings)
{
    settings.Link("card", _singleIcon);
    settings.Link("count", _cardsLabel);
}
