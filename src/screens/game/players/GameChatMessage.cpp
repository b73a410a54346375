/*
 * Puts a sentence on the common cell and colours it by where it comes from. The base class has to
 * go first, as it finds the icon used here.
 */
#include "screens/game/players/GameChatMessage.h"
#include "data/DChatMessage.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"

void GameChatMessage::Initialize(const DChat* data, int index)
{
    constexpr float besideIcons = 50, atEdge = 16, foot = 4;
    GameChatItem::Initialize(data, index);
    _message = static_cast<const DChatMessage*>(data);
    _label = Self().Find("label")->Get<Label>();
    _label->SetText(_message->Copy());
    _icon->Self().SetActive(_message->IsCommunity());
    if (_message->IsCommunity()) Self().Get<Shape>()->SetStyle("talk-paper-community");
    // With a sign the text keeps 50 free on both sides, not just the sign's, so it stays centred;
    // without one, 16.
    const float aside = _message->IsCommunity() ? besideIcons : atEdge;
    _label->Place().SetMargin({aside, 0, aside, foot});
    // Last, because the override reads _message and _label.
    Enable();
}

void GameChatMessage::Enable()
{
    GameChatItem::Enable();
    _label->SetStyle(_message->IsCommunity() ? "of-community" : "of-game");
    // The sign copies the colour that the style has just given the text.
    _icon->SetColor(_label->Color());
}

void GameChatMessage::Disable()
{
    GameChatItem::Disable();
    _label->SetStyle("of-game");
    // After the style, whose own colour would otherwise replace the grey.
    _label->SetColor(grey);
}
