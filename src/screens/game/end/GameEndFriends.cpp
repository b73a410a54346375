#include "screens/game/end/GameEndFriends.h"
#include "backend/Zorv.h"
#include "data/DAvatar.h"
#include "data/DPlayerRating.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/Literal.h"
#include "screens/game/end/GameEndScreen.h"
#include "ui/elements/TextLabelExtentions.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

static bool IsFriend(const Player& player)
{
    return Zorv::Friends().IsFriend(ZorvFriends::UserQueryInfo::ByUserID(player.userId));
}

void GameEndFriends::Init()
{
    BaseModule::Init();
    _scroll = Get<ScrollView>("all/scroll");
    Object& first = *Get("all/scroll/scrollContent/player0");
    for (Card& card : _cards) {
        card.object = &card == &_cards.front() ? first : first.Clone(first.Parent());
        card.btnInvite = Get(*card.object, "buddyRequest/btnInvites");
        card.imgGreyTick = Get(*card.object, "buddyRequest/iconGreyTick");
        card.imgGreenTick = Get(*card.object, "buddyRequest/iconGreenTick");
        card.btnInvite->Get<HoverButton>()->Clicked.Add(*this, [this, &card] { OnClickInviteFriend(card); });
    }
    Get<HoverButton>("btnExit")->Clicked.Add(*this, [] { UIManager::gameEnd()->GoHome(); });
}

void GameEndFriends::SetupPlayers(const std::vector<Player*>& players)
{
    for (std::size_t i = 0; i < _cards.size(); ++i) {
        Card& card = _cards[i];
        card.player = i < players.size() ? players[i] : nullptr;
        card.isInvited = false;
        card.object->SetActive(i < players.size());
        for (const Ref<Object>& tick : {card.imgGreyTick, card.imgGreenTick}) tick->SetActive(false);
        if (card.player) SetPlayer(card);
    }
    OnFriendsUpdated();
}

void GameEndFriends::SetPlayer(const Card& card)
{
    constexpr float behind = 0.52f;
    const Player& player = *card.player;
    const glm::vec4 color = player.PlayerColor().UI();
    const DPlayerRating* rating = DPlayerRating::GetRatingFromRank(player.rank);
    const Object& object = *card.object;
    Label& name = *Get<Label>(object, "card/plate/txtName");
    name.SetText(Literal(player.DisplayName()));
    name.OwnMaterial();
    TextLabelExtentions::SetNameOutlineColor(name, player.PlayerColor().FontOutline());
    Get<Label>(object, "card/plate/rank/txtRank")->SetText(rating ? rating->GetDisplayNameCopy() : "");
    Get<Image>(object, "card/plate/rank/medal")->SetSprite(rating ? rating->GetMedal(false) : "");
    Get<Graphic>(object, "card")->SetColor({glm::vec3(color) * behind, 1});
    Get<Graphic>(object, "card/room/light")->SetColor(color);
    Get<Graphic>(object, "card/plate")->SetColor(color);
    Get<Graphic>(object, "card/plate/bkgRank")->SetColor((color + glm::vec4(1)) / 2.0f);
    Get<AvatarCharacter>(object, "card/room/avatar")
        ->Initialize(DAvatar::GetAvatar(player.avatarID, true), AvatarCharacter::AnimationType::idle, color);
}

void GameEndFriends::OnOpenTray()
{
    BaseModule::OnOpenTray();
    constexpr float step = 338; // from card to card
    const auto shown = std::ranges::count_if(_cards, [](const Card& card) { return card.object->IsActive(); });
    const float more = float(shown) * step - _scroll->Place().Width();
    _scroll->Stop();
    _scroll->SetDirections(more > 0, false); // a few cards stand in the middle
    _scroll->Content()->SetAnchoredPosition({std::max(more, 0.0f) / 2, 0});
    UIManager::overlay()->Title()->Open(true, UICopy::Row("ui_gameEnd_friends_title"));
    GameData::audio().sfx_GamePlayerTrayAppear()->Play();
    ZorvFriends& friends = Zorv::Friends();
    _news.clear();
    _news.push_back(friends.OnFriendsChanged.Add([this] { OnFriendsUpdated(); }));
    _news.push_back(friends.OnFriendRequestsChanged.Add([this] { OnFriendsUpdated(); }));
    HoverManager& focus = *UIManager::gameEnd()->hoverManager;
    focus.AddAutoScroll(more > 0 ? _scroll.Get() : nullptr, 0, 0, -more / 2, more / 2);
    focus.SetFocus(Get<HoverButton>("btnExit"));
}

void GameEndFriends::OnCloseTray()
{
    BaseModule::OnCloseTray();
    UIManager::overlay()->Title()->Close();
    _news.clear();
}

void GameEndFriends::Exit()
{
    BaseModule::Exit();
    _news.clear();
    for (const Card& card : _cards) Get<AvatarCharacter>(*card.object, "card/room/avatar")->Unload();
}

void GameEndFriends::OnFriendsUpdated()
{
    auto show = [](Object& tick, bool isShown) {
        if (isShown && !tick.IsActive()) AnimateTick(tick);
        tick.SetActive(isShown);
    };
    for (const Card& card : _cards) {
        if (!card.player) continue;
        const bool isFriend = IsFriend(*card.player);
        show(*card.imgGreenTick, isFriend);
        show(*card.imgGreyTick, !isFriend && card.isInvited);
        card.btnInvite->SetActive(!isFriend && !card.isInvited);
    }
}

void GameEndFriends::OnClickInviteFriend(Card& card)
{
    card.isInvited = true;
    const auto query = ZorvFriends::UserQueryInfo::ByUserID(card.player->userId, card.player->DisplayName());
    Zorv::Friends().AddFriend(
        [query](const DServerApi& item, int error) {
            std::string message;
            const auto status = ZorvFriends::GetAddFriendStatus(item, error, query, message);
            const bool isGood = status <= ZorvFriends::FriendAddStatus::Existing;
            UIManager::overlay()->Popup()->Tell(isGood ? OverlayPopup::Type::Info : OverlayPopup::Type::Error, message);
        },
        query);
    OnFriendsUpdated();
    GameData::achievements().a_makeMPfriend()->IncrementAchievement();
}

void GameEndFriends::AnimateTick(Object& tick)
{
    const DAnimationCurve& curve = *GameData::ani().toggleTick();
    tick.SetLocalScale(glm::vec3(0));
    TweenerExtentions::SetCurve(Tween::Scale(tick, 1, curve.duration), curve, "scale");
}
