#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "match/players/SocialInfo.h"
#include "ui/elements/UIComponent.h"

class AvatarHeadshot;
class DChatEmoji;
class DChatEmote;
class DChatMessage;
class Emote;
class EmoteAsset;
class Image;
class Label;
class Player;
class Shape;

// What a player says, for a few seconds beside the player's face, or elsewhere with the head of its speaker. The next
// thing said takes its place.
class GameChatSidebarPlayerBubble final : public UIComponent {
public:
    enum class Type { Emoji = 0, Emote = 1, Message = 2 };

    void ShowEmoji(const DChatEmoji& emoji);
    void ShowReaction(const DChatEmoji& reaction); // only this device's player sees it
    void ShowEmote(const DChatEmote& emote);
    void ShowMessage(const DChatMessage& message);
    // The sender asks the target to attack somebody.
    void ShowAttack(const Player& sender, const Player& target, const Player& attacked);
    void ShowAlliance(AllianceAction action, bool fromAutomation); // an AI player has taken the sender's seat
    void ShowText(std::string_view message, bool isPrivate, float duration);
    void Refresh() { RefreshSize(_type); }
    void AnimateOut();
    bool IsOpen() const { return _isOpen; }

    void StandBesideFace();
    void ShowHead(const Player& speaker);          // from now on it is told where to stand
    void StandAt(glm::vec2 position, float scale); // one that is open moves there
    bool HasHead() const;

    Event<> OnAnimateIn, OnAnimateOut;

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void AfterLate() override;
    void Destroyed() override;

private:
    void Reset();
    void ShowPicture(const DChatEmoji& picture, bool isPrivate);
    void OnEmoteLoaded(EmoteAsset* asset);
    void UnloadEmote();
    void RefreshSize(Type type);
    float TextWidth() const;
    void SetHasHead(bool hasHead);
    void SetMode(bool isPrivate);
    void AnimateIn(float duration);

    Ref<Shape> _background;
    Ref<Label> _label;
    Ref<Image> _emoji;
    Ref<::Emote> _emote;
    Ref<Object> _privateIcon, _communityIcon;
    Ref<Image> _tail;
    Ref<AvatarHeadshot> _head;
    Ref<Rectangle> _said;
    Type _type = Type::Emoji;
    Fresh<bool> _isOpen;
    glm::vec2 _besideFace{0};
    float _scale = 1;
    Fresh<Tween> _animateTween, _delayTween;
    Fresh<const DChatEmote*> _emoteData;
    ZorvAddressableHandle<EmoteAsset> _emoteHandle;
};
