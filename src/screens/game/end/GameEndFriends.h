/*
 * Declares the tray that GameEndScreen::OfferFriends opens over the end of an online match. Each
 * card ties a player to its button, its ticks and whether an invitation went out.
 */
#pragma once
#include "backend/social/ZorvFriends.h"
#include "engine/scene/Tween.h"
#include "match/players/Player.h"
#include "ui/screens/BaseModule.h"
#include <array>

class DepressButtonScale;
class ScrollView;

// After a match with others: who played, each with the way to become a friend.
class GameEndFriends final : public BaseModule {
public:
    // OfferFriends calls this before it opens the tray, with human players whose user ID isn't
    // this account's.
    void SetupPlayers(const std::vector<Player*>& players);

    void Init() override;
    void Exit() override;
    void OnOpenTray() override;
    void OnCloseTray() override;

private:
    struct Card {
        Ref<Object> object, btnInvite, imgGreyTick, imgGreenTick;
        Ref<Player> player;
        bool isInvited = false;
    };
    void SetPlayer(const Card& card);
    void OnFriendsUpdated();
    void OnClickInviteFriend(Card& card);
    static void AnimateTick(Object& tick);

    std::array<Card, 6> _cards;
    Ref<ScrollView> _scroll;
    std::vector<EventToken> _news;
};
