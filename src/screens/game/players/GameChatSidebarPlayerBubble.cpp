/*
 * Shows one thing at a time, a text, a picture or an emote, which pops up, stays for its time and
 * shrinks away. The show methods share one path: Reset clears the last thing, then come the
 * content, the private or public look, the width and AnimateIn. An emote takes the later steps
 * only once its asset has loaded. AnimateIn and AnimateOut keep the open flag and the two tweens,
 * and raise the events by which the owner makes room.
 */
#include "screens/game/players/GameChatSidebarPlayerBubble.h"
#include "assets/ZorvAddressable.h"
#include "core/values/ToolsColor.h"
#include "data/DChatMessage.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Shape.h"
#include "match/players/Player.h"
#include "ui/elements/UIExtension.h"
#include "ui/looks/AvatarHeadshot.h"
#include "ui/widgets/Emote.h"

static constexpr float roomForHead = 48;

void GameChatSidebarPlayerBubble::Created()
{
    // Kept because StandAt moves the bubble away from here, and StandBesideFace has to find the
    // way back. Scale zero is the closed state, which StandAt also checks.
    _besideFace = Place().AnchoredPosition();
    Self().SetLocalScale(glm::vec3(0));
}

void GameChatSidebarPlayerBubble::StandBesideFace()
{
    SetHasHead(false);
    StandAt(_besideFace, 1);
}

void GameChatSidebarPlayerBubble::ShowHead(const Player& speaker)
{
    _head->SetData(speaker);
    SetHasHead(true);
}

// The head's visibility is itself the state that HasHead reads, so it is switched before
// RefreshSize asks for it. The head adds 48 to the width: an emoji's bubble grows from 142 to 190.
void GameChatSidebarPlayerBubble::SetHasHead(bool hasHead)
{
    if (hasHead == HasHead()) return;
    UIExtension::SetVisible(*_head, hasHead);
    UIExtension::SetVisible(*_tail, !hasHead);
    _said->SetMargin({hasHead ? roomForHead : 0, 0, 0, 0});
    RefreshSize(_type);
}

bool GameChatSidebarPlayerBubble::HasHead() const
{
    return UIExtension::IsVisible(*_head);
}

void GameChatSidebarPlayerBubble::StandAt(glm::vec2 position, float scale)
{
    constexpr double seconds = 0.2;
    // Used by the next AnimateIn; a bubble that is already open keeps its size until then.
    _scale = scale;
    Tween::KillAll(Place());
    // Asks for the scale and not for _isOpen, so that one still shrinking glides along too. One
    // that can't be seen jumps, and pops up in the right place.
    if (Self().LocalScale().x > 0)
        Tween::AnchoredPosition(Place(), position, seconds).SetEase(Ease::CubicOut);
    else
        Place().SetAnchoredPosition(position);
}

// Each way to show something begins here, so nothing of the former kind stays beside the new one.
void GameChatSidebarPlayerBubble::Reset()
{
    UIExtension::Hide(*_emoji);
    UnloadEmote(); // also one that is still to come
    UIExtension::Hide(*_label);
    _communityIcon->SetActive(false);
}

void GameChatSidebarPlayerBubble::ShowEmoji(const DChatEmoji& emoji)
{
    ShowPicture(emoji, false);
}

void GameChatSidebarPlayerBubble::ShowReaction(const DChatEmoji& reaction)
{
    ShowPicture(reaction, true);
}

void GameChatSidebarPlayerBubble::ShowPicture(const DChatEmoji& picture, bool isPrivate)
{
    Reset();
    _emoji->SetSprite(picture.id);
    UIExtension::Show(*_emoji);
    SetMode(isPrivate);
    RefreshSize(Type::Emoji);
    AnimateIn(2);
}

void GameChatSidebarPlayerBubble::ShowMessage(const DChatMessage& message)
{
    // Must come first: it hides the community icon through Reset and sets the label's style
    // through SetMode, and the lines below then replace both for a community message.
    ShowText(message.Copy(), false, 2.5f);
    _communityIcon->SetActive(message.IsCommunity());
    if (message.IsCommunity()) _label->SetStyle("of-community");
}

void GameChatSidebarPlayerBubble::ShowAttack(const Player& sender, const Player& target, const Player& attacked)
{
    const auto& copy = TranslationData::copy();
    std::string text;
    // Players are compared by address, so all three must be the match's own objects. If the sender
    // is the one to be attacked, the text says "me"; if it is the target, "you"; anybody else is
    // named in their own colour.
    if (&sender == &attacked)
        text = copy.ui_game_chat_letsAttackMeMessage()->copy();
    else if (&target == &attacked)
        text = copy.ui_game_chat_letsAttackYouMessage()->copy();
    else
        text = copy.ui_game_chat_letsAttackMessage()->Vars(ToolsColor::ColorToHex_24bit(attacked.PlayerColor().UI()),
                                                           attacked.ColorName());
    ShowText(text, true, 2.5f);
}

// Only a broken alliance has a different text when it came from automation; the other three ignore
// the flag.
void GameChatSidebarPlayerBubble::ShowAlliance(AllianceAction action, bool fromAutomation)
{
    const auto& copy = TranslationData::copy();
    auto say = [this](const DTranslation* text) { ShowText(text->copy(), true, 3); };
    switch (action) {
    case AllianceAction::Requested:
        return say(copy.ui_game_chat_allianceRequestedMessage());
    case AllianceAction::Accepted:
        return say(copy.ui_game_chat_allianceAcceptedMessage());
    case AllianceAction::Rejected:
        return say(copy.ui_game_chat_allianceRejectedMessage());
    case AllianceAction::Broken:
        return say(fromAutomation ? copy.ui_game_chat_allianceBrokeAutomatedMessage()
                                  : copy.ui_game_chat_allianceBrokeMessage());
    }
}

void GameChatSidebarPlayerBubble::ShowText(std::string_view message, bool isPrivate, float duration)
{
    Reset();
    _label->SetText(message);
    UIExtension::Show(*_label);
    SetMode(isPrivate);
    RefreshSize(Type::Message);
    AnimateIn(duration);
}

void GameChatSidebarPlayerBubble::ShowEmote(const DChatEmote& emote)
{
    Reset();
    // Set after Reset, which clears it. Only the address is kept, so the data must live until the
    // asset has loaded and OnEmoteLoaded reads it.
    _emoteData = &emote;
    _emoteHandle = ZorvAddressable::Load(emote);
    _emoteHandle.AddLoadListener([this](EmoteAsset* asset) { OnEmoteLoaded(asset); });
}

void GameChatSidebarPlayerBubble::OnEmoteLoaded(EmoteAsset* asset)
{
    // If loading fails, nothing pops up.
    if (!asset) return;
    _emote->Clear();
    _emote->SetData(**_emoteData, *asset, 1);
    _emote->Show(false);
    RefreshSize(Type::Emote);
    SetMode(false);
    // It stays for as long as the emote itself lasts.
    AnimateIn(asset->Duration());
}

void GameChatSidebarPlayerBubble::UnloadEmote()
{
    // Destroyed ends here too, when there may be no emote linked.
    if (_emote) {
        _emote->Completed();
        UIExtension::Hide(*_emote);
    }
    _emoteHandle.Release();
    _emoteData = nullptr;
}

// Remembers the type so that Refresh and SetHasHead can measure again without knowing what is
// shown. A text 200 wide gives 272, and 320 with a head.
void GameChatSidebarPlayerBubble::RefreshSize(Type type)
{
    constexpr float emojiWidth = 142, emoteWidth = 194, roomBesideText = 72;
    _type = type;
    float width = type == Type::Emote ? emoteWidth : emojiWidth;
    if (type == Type::Message) width = TextWidth() + roomBesideText;
    UIExtension::SetWidth(*this, width + (HasHead() ? roomForHead : 0));
}

// As narrow as it can be with as many lines: so they are about as long as each other.
float GameChatSidebarPlayerBubble::TextWidth() const
{
    // Starts from the size at the widest and asks again for 8 less than the last width, as long as
    // the height, and so the number of lines, stays the same. If 380 by 40 becomes 365 by 40 at a
    // limit of 372, and a limit of 357 makes it 60 high, 365 is the result.
    constexpr float widest = 388, step = 8;
    glm::vec2 size = _label->PreferredSize(widest);
    for (glm::vec2 narrower = size; narrower.y == size.y; narrower = _label->PreferredSize(size.x - step))
        size = narrower;
    return size.x;
}

void GameChatSidebarPlayerBubble::SetMode(bool isPrivate)
{
    _background->SetStyle(isPrivate ? "whisper" : "bubble");
    _tail->SetSprite(isPrivate ? "tip_private" : "tip");
    _label->SetStyle(isPrivate ? "whispered" : "said");
    _privateIcon->SetActive(isPrivate);
}

void GameChatSidebarPlayerBubble::AnimateIn(float duration)
{
    // Set before OnAnimateIn is raised, as its listener asks IsOpen.
    _isOpen = true;
    _animateTween->Kill();
    // Otherwise the timer of the words before would close the new ones too early.
    _delayTween->Kill();
    OnAnimateIn.Raise();
    // Back to zero even if it was open, so that each new thing pops up visibly.
    Self().SetLocalScale(glm::vec3(0));
    _animateTween = Tween::Scale(Self(), _scale, 0.2).SetEase(Ease::BackOut);
    _delayTween = Delay(*this, duration, [this] { AnimateOut(); });
    GameData::audio().sfx_ChatSidebarMessageReceived()->Play();
}

void GameChatSidebarPlayerBubble::AnimateOut()
{
    _isOpen = false;
    _animateTween->Kill();
    // The time may not be up yet when a pause or another caller closes the bubble.
    _delayTween->Kill();
    OnAnimateOut.Raise();
    _animateTween = Tween::Scale(Self(), 0, 0.2).SetEase(Ease::CubicIn).OnDone([this] {
        // An emote asked for while the bubble shrinks was hidden by Reset and is not shown before
        // it has loaded. So it counts as invisible here and keeps its handle.
        if (UIExtension::IsVisible(*_emote)) UnloadEmote(); // not one that is still to come
    });
}

// A paused match shows nobody talking.
void GameChatSidebarPlayerBubble::AfterLate()
{
    // AnimateOut clears the flag, so this happens once for each thing said and not in every frame
    // of the pause.
    if (_isOpen && Clock::Scale() == 0) AnimateOut();
}

void GameChatSidebarPlayerBubble::Destroyed()
{
    UnloadEmote();
}

void GameChatSidebarPlayerBubble::Read(const LayoutNode& settings)
{
    settings.Link("background", _background);
    settings.Link("label", _label);
    settings.Link("emoji", _emoji);
    settings.Link("emote", _emote);
    settings.Link("private", _privateIcon);
    settings.Link("community", _communityIcon);
    settings.Link("tail", _tail);
    settings.Link("head", _head);
    settings.Link("said", _said);
}
