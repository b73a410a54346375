/*
 * Fills the collection page with the available emojis and, below them, the locked ones. The items
 * come from the owning panel's factory and stand in its grid, and the scrolled height is worked
 * out from both blocks. Initialize must come first, as the other methods use the panel and the
 * parts it finds. A click on an available picture reports it to the chat service if it isn't
 * active yet, then sends it through the panel; a locked one only brings up a notice.
 */
#include "screens/game/players/GameChatPublicCollection.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvChat.h"
#include "data/DChatEmoji.h"
#include "data/TranslationData.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ScrollView.h"
#include "screens/game/players/GameChatItem.h"
#include "screens/game/players/GameChatPublic.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include <algorithm>
#include <fmt/format.h>

void GameChatPublicCollection::Initialize(GameChatPublic& panel)
{
    // Only a plain pointer is kept, so the panel has to outlive this page.
    _panel = &panel;
    _backButton = PartFinder::Get<HoverButton>(Self(), "head/back");
    _collectedLabel = PartFinder::Get<Label>(Self(), "head/collected");
    _scroller = PartFinder::Get<ScrollView>(Self(), "scroller");
    _container = PartFinder::Get<Rectangle>(Self(), "scroller/content");
    _itemsContainer = PartFinder::Get<Rectangle>(Self(), "scroller/content/items");
    _lockedItemsContainer = PartFinder::Get<Rectangle>(Self(), "scroller/content/locked");
    _backButton->Clicked.Add(*this, [this] { _panel->MovePanels(false, false); });
}

void GameChatPublicCollection::Enter()
{
    constexpr float below = 200;
    // Makes Enter repeatable: the old items are destroyed before new ones are added to the lists.
    Exit();
    CreateAvailable();
    // Must follow CreateAvailable, whose final height decides where the locked block begins.
    CreateLocked();
    UIExtension::SetHeight(*_container, UIExtension::GetHeight(*_itemsContainer) +
                                            UIExtension::GetHeight(*_lockedItemsContainer) + below);
    // The second number is the sum of both lists: 12 available and 28 locked give 12/40.
    _collectedLabel->SetText(fmt::format("{} {}/{}",
                                         TranslationData::copy().ui_game_chat_collection_collected()->copy(),
                                         _available.size(), _available.size() + _locked.size()));
}

void GameChatPublicCollection::Exit()
{
    for (auto* items : {&_available, &_locked}) {
        for (const Ref<GameChatItem>& item : *items)
            if (item) item->Self().Destroy();
        items->clear();
    }
}

void GameChatPublicCollection::CreateAvailable()
{
    constexpr float halfCell = 43;
    float lastY = 0;
    for (const DChatEmoji* emoji : Zorv::Chat().GetAvailableEmojis()) {
        GameChatItem& item = _panel->InstantiateEmoji(emoji, int(_available.size()), *_itemsContainer);
        item.OnClick.Add(*this, [this](GameChatItem& clicked) { OnItemClick(clicked); });
        lastY = UIExtension::GetY(item);
        _available.emplace_back(item);
    }
    // The y of the last item is negative, so subtracting it gives the depth of the block. Seven
    // items end in the third row at -227, which makes the height 270; with none it is 43.
    UIExtension::SetHeight(*_itemsContainer, halfCell - lastY);
}

void GameChatPublicCollection::CreateLocked()
{
    constexpr float gap = 24, title = 60, below = 100;
    float lastY = 0;
    UIExtension::SetY(*_lockedItemsContainer,
                      UIExtension::GetY(*_itemsContainer) - UIExtension::GetHeight(*_itemsContainer) - gap);
    for (const DChatEmoji* emoji : Zorv::Chat().GetLockedEmojis()) {
        GameChatItem& item = _panel->InstantiateEmoji(emoji, int(_locked.size()), *_lockedItemsContainer);
        item.OnClick.Add(*this, [](GameChatItem& clicked) {
            GameChatPublic::ShowEmojiFloating("EmojiLocked",
                                              TranslationData::floating().game_chat_emoteEmptySlot()->copy(), clicked);
        });
        item.Self().SetName(fmt::format("Locked {}", item.Index()));
        item.Lock();
        // The y is taken before the item is moved down to leave room for the title, so the height
        // below counts from the unmoved grid. Four items end at -134: the block becomes 234 high
        // and the last row stands at -194.
        lastY = UIExtension::GetY(item);
        UIExtension::SetY(item, lastY - title);
        _locked.emplace_back(item);
    }
    UIExtension::SetHeight(*_lockedItemsContainer, below - lastY);
    _lockedItemsContainer->Self().SetActive(!_locked.empty());
}

void GameChatPublicCollection::OnItemClick(const GameChatItem& item) const
{
    const ZorvChat::Emojis active = Zorv::Chat().GetActiveEmojis();
    const auto* emoji = static_cast<const DChatEmoji*>(item.Data());
    // An emoji that is active already isn't reported again. The comparison is by address, so both
    // lists must point to the same data objects. The item stays valid if the lists are reordered
    // meanwhile, since it refers to the picture itself and not to its Ref.
    if (std::ranges::find(active, emoji) == active.end()) Zorv::Chat().EmojiActivated(*emoji);
    _panel->ProcessEmojiClick(item);
}

// What is among the eight of the first page stays where it is.
void GameChatPublicCollection::ShiftEmojis(const DChatEmoji& addedEmoji)
{
    const auto found = std::find(_available.begin(), _available.end(), GetAvailableEmoji(addedEmoji));
    // An emoji that isn't in the list leaves the order as it is, too.
    if (found - _available.begin() < std::ptrdiff_t(ZorvChat::EmojiCapacity) || found == _available.end()) return;
    // Moves the found one to the front and keeps the order of the rest. From index 10 it goes to
    // 0, those at 0 to 9 move up by one, and those from 11 on stay.
    std::rotate(_available.begin(), found, found + 1);
    for (int i = 0; const Ref<GameChatItem>& item : _available)
        UIExtension::SetPosition(*item, GameChatPublic::GetEmojiPosition(i++));
}

void GameChatPublicCollection::ResetScroller()
{
    // Stopped first, so that a scroll still under way doesn't carry the page off from the top
    // again.
    _scroller->Stop();
    _scroller->SetNormalizedPosition({0, 1});
}

GameChatItem* GameChatPublicCollection::GetAvailableEmoji(const DChatEmoji& data) const
{
    // Looks for the same data object by address, not for an equal ID.
    const auto found = std::ranges::find(_available, &data, &GameChatItem::Data);
    return found == _available.end() ? nullptr : found->Get();
}
