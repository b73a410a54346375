/*
 * Runs the panel for talking to everybody. Enter builds the picture slots, the button to the
 * collection and the sentences from templates, and Exit destroys them again, so clicks, muting and
 * focus rely on Enter having run. A click on a picture or sentence hands it to the network chat
 * and closes the panel; an empty slot only shows a notice. The collection is a second page beside
 * the first: MovePanels slides between them, and both pages share the grid, the item factory and
 * ProcessEmojiClick.
 */
#include "screens/game/players/GameChatPublic.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvChat.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "data/DChatMessage.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAchievements.h"
#include "network/room/Network.h"
#include "screens/game/GameScreen.h"
#include "screens/game/players/GameChatAvatar.h"
#include "screens/game/players/GameChatEmoji.h"
#include "screens/game/players/GameChatEmote.h"
#include "screens/game/players/GameChatMessage.h"
#include "screens/game/players/GameChatProfile.h"
#include "screens/game/players/GameChatPublicCollection.h"
#include "screens/game/players/GameChatSidebar.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/widgets/FloatingTextManager.h"
#include <fmt/format.h>

static constexpr int columns = 3;
static constexpr float EmojiPaddingX = 127, EmojiPaddingY = 93, firstRowY = -41, pageWidth = 420;

void GameChatPublic::Init()
{
    GameChatPanel::Init();
    _panels = Get<Rectangle>("place/panel/window/pages");
    _panelCanvasGroup = Get<Group>("place/panel/window/pages/main");
    _itemsContainer = Get<Rectangle>("place/panel/window/pages/main/items");
    _communityHelp = Get<Rectangle>("place/panel/window/pages/main/items/communityHelp");
    _avatar = Get<GameChatAvatar>("place/panel/window/pages/main/head/avatar");
    _muteButton = Get<HoverButton>("place/panel/window/pages/main/head/mute");
    _muteIcon = Get<Image>("place/panel/window/pages/main/head/mute/icon");
    _collection = Get<GameChatPublicCollection>("place/panel/window/pages/collection");
    _collection->Initialize(*this);
    _baseEmoji = Get("templates/emoji");
    _baseEmote = Get("templates/emote");
    _baseEmojiSlot = Get("templates/slot");
    _baseEmojiSelect = Get("templates/collection");
    _baseMessage = Get("templates/message");
    _avatar->OnClicked.Add(*this, [this](GameChatAvatar&) { OnAvatarClick(); });
    _muteButton->Clicked.Add(*this, [this] { OnMuteClick(); });
}

void GameChatPublic::Enter()
{
    GameChatPanel::Enter();
    // Clears what an earlier Enter may have left, so that entering twice doesn't double the items.
    RemoveItems();
    CreateEmojis();
    CreateMessages();
    _collection->Enter();
    _shifted = Zorv::Chat().OnShiftEmojis.Add([this](const DChatEmoji& emoji) { OnShiftEmojis(emoji); });
}

void GameChatPublic::Exit()
{
    GameChatPanel::Exit();
    RemoveItems();
    _collection->Exit();
    // OnShiftEmojis takes the last entry of _emojis, which is empty after RemoveItems, so the
    // token of that subscription is given up here as well.
    _shifted = {};
}

// What can be said

glm::vec2 GameChatPublic::GetEmojiPosition(int index)
{
    // Columns stand at x -127, 0 and 127, and rows go down by 93. Index 4 is column 1 of row 1, at
    // (0, -134). The divisions must stay in whole numbers until the row is known.
    return {float(index % columns - 1) * EmojiPaddingX, firstRowY - float(index / columns) * EmojiPaddingY};
}

GameChatItem& GameChatPublic::InstantiateEmoji(const DChatEmoji* data, int index, Rectangle& parent) const
{
    // Without data the copy is an empty slot; otherwise the ID decides between the emote and the
    // emoji template. ProcessEmojiClick later tells the two apart by the type of the component
    // that the template carries.
    const Object& base = data ? ZorvChat::IsEmote(data->id) ? *_baseEmote : *_baseEmoji : *_baseEmojiSlot;
    GameChatItem& item = *base.Clone(&parent.Self()).Get<GameChatItem>();
    item.Initialize(data, index);
    item.Self().SetName(fmt::format("Emoji {}", index));
    UIExtension::SetPosition(item, GetEmojiPosition(index));
    return item;
}

GameChatItem& GameChatPublic::CreateEmojiAt(const DChatEmoji* data, int index)
{
    GameChatItem& item = InstantiateEmoji(data, index, *_itemsContainer);
    item.OnClick.Add(*this, [this](GameChatItem& clicked) { OnEmojiClick(clicked); });
    return item;
}

void GameChatPublic::CreateEmojis()
{
    const ZorvChat::Emojis emojis = Zorv::Chat().GetActiveEmojis();
    // Goes up to the capacity, not to the number of active emojis, and fills the rest with empty
    // slots. FirstFocus and OnShiftEmojis count on the list not being empty.
    for (std::size_t i = 0; i < ZorvChat::EmojiCapacity; ++i)
        _emojis.emplace_back(CreateEmojiAt(i < emojis.size() ? emojis[i] : nullptr, int(i)));
    _collectionButton = _baseEmojiSelect->Clone(&_itemsContainer->Self()).Get<GameChatItem>();
    // Its index is the one after the last slot, so the button takes the next cell of the same
    // grid. With eight slots that is index 8, at (127, -227).
    _collectionButton->Initialize(nullptr, int(ZorvChat::EmojiCapacity));
    _collectionButton->OnClick.Add(*this, [this](GameChatItem&) { MovePanels(true, false); });
    UIExtension::SetPosition(*_collectionButton, GetEmojiPosition(_collectionButton->Index()));
}

void GameChatPublic::CreateMessages()
{
    constexpr float firstY = -330, gap = 10;
    // Each sentence starts where the one before it ended, less the gap, because heights may
    // differ. After one of height 50 at -330 the next stands at -390.
    float y = firstY;
    _showCommunityHelp = false;
    for (const DChatMessage* message : Zorv::Chat().GetAvailableMessages()) {
        auto& item = *_baseMessage->Clone(&_itemsContainer->Self()).Get<GameChatMessage>();
        item.Initialize(message, int(_messages.size()));
        item.OnClick.Add(*this, [this](GameChatItem& clicked) { OnMessageClick(clicked); });
        item.Self().SetName(fmt::format("Message {}", message->id));
        UIExtension::SetPosition(item, 0, y);
        _messages.emplace_back(item);
        if (message->IsCommunity()) {
            _showCommunityHelp = true;
            // There is one help element for the whole list, so with several community sentences it
            // ends up at the last of them.
            UIExtension::SetY(*_communityHelp, y);
        }
        y -= UIExtension::GetHeight(item) + gap;
    }
    _communityHelp->Self().SetIndex(-1); // before the sentence that it explains
}

void GameChatPublic::RemoveItems()
{
    for (const auto* items : {&_emojis, &_messages})
        for (const Ref<GameChatItem>& item : *items)
            if (item) item->Self().Destroy();
    if (_collectionButton) _collectionButton->Self().Destroy();
    _emojis.clear();
    _messages.clear();
}

void GameChatPublic::OnShiftEmojis(const DChatEmoji& addedEmoji)
{
    _emojis.back()->Self().Destroy();
    _emojis.pop_back();
    // The newest comes first, the last one falls out and the number of slots stays the same. The
    // others are only moved: what stood at (-127, -41) goes to (0, -41), and the third one wraps
    // to the start of the second row.
    _emojis.emplace(_emojis.begin(), CreateEmojiAt(&addedEmoji, 0));
    for (int i = 0; const Ref<GameChatItem>& item : _emojis) UIExtension::SetPosition(*item, GetEmojiPosition(i++));
    _collection->ShiftEmojis(addedEmoji);
}

// The panel

void GameChatPublic::OnOpenModule()
{
    if (GameManager::game() && GameManager::game()->devicePlayer())
        _avatar->Initialize(*GameManager::game()->devicePlayer());
    UpdateMuteState();
    // Every opening starts on the first page, without a slide, even if the panel was closed while
    // the collection was showing.
    MovePanels(false, true);
    GameChatPanel::OnOpenModule();
}

Selectable* GameChatPublic::FirstFocus() const
{
    // While muted, the pictures and sentences are disabled by UpdateMuteState, so focus goes to
    // the button that can undo it.
    return Network::Chat().IsMuted() ? _muteButton.Get() : _emojis.front()->Button();
}

void GameChatPublic::MovePanels(bool gotoCollection, bool isInstant)
{
    constexpr double seconds = 0.25;
    _panelCanvasGroup->SetInteractable(!gotoCollection);
    _communityHelp->Self().SetActive(_showCommunityHelp && !gotoCollection);
    // The collection has to be visible during the slide in both directions; on the way back it is
    // hidden only when the slide is done.
    UIExtension::Show(*_collection);
    if (gotoCollection) _collection->ResetScroller();
    // A second press during a slide would otherwise leave two tweens pulling at the same x.
    Tween::KillAll(*_panels);
    Tween::AnchoredX(*_panels, gotoCollection ? -pageWidth : 0, isInstant ? 0 : seconds)
        .SetEase(Ease::CubicOut)
        .OnDone([this, gotoCollection, isInstant] {
            UIExtension::SetVisible(*_collection, gotoCollection);
            // Only tvOS needs focus moved along with the page, and not for the instant move on
            // opening. It goes to the first picture of the collection, or back to the button that
            // led there; with an empty collection it stays where it is.
            if (!Platform::isTvOS() || isInstant) return;
            const auto& available = _collection->Available();
            const GameChatItem* first = !gotoCollection     ? _collectionButton.Get()
                                        : available.empty() ? nullptr
                                                            : available.front().Get();
            if (first) Screen().hoverManager->SetFocus(static_cast<Selectable*>(first->Button()));
        });
}

void GameChatPublic::UpdateMuteState()
{
    const bool isMuted = Network::Chat().IsMuted();
    _muteIcon->SetSprite(isMuted ? "muted" : "speaker");
    auto update = [isMuted](GameChatItem& item) { isMuted ? item.Disable() : item.Enable(); };
    for (const auto* items : {&_emojis, &_messages})
        for (const Ref<GameChatItem>& item : *items) update(*item);
    update(*_collectionButton);
}

void GameChatPublic::OnMuteClick()
{
    Network::Chat().ToggleMuted();
    GameChatSidebar& players = *Screen().ChatSidebar();
    // The state is read after the toggle, so this marks the avatars in the sidebar to match what
    // the chat has just become. UpdateMuteState reads the same state for the panel's own items.
    Network::Chat().IsMuted() ? players.Mute() : players.Unmute();
    UpdateMuteState();
    GameData::audio().sfx_ChatPanelButton()->Play();
}

void GameChatPublic::OnAvatarClick()
{
    const GameControl* game = GameManager::game();
    if (!game || !game->devicePlayer()) return;
    Close();
    Screen().ChatProfile()->Initialize(*game->devicePlayer());
    GameData::audio().sfx_ChatPanelButton()->Play();
    Telemetry::Get().SendEvent("GameChatPrivateProfile");
}

// Something is said

void GameChatPublic::OnEmojiClick(const GameChatItem& item)
{
    // An empty slot has no data. It leads to a notice, and the panel stays open.
    if (item.Data()) return ProcessEmojiClick(item);
    ShowEmojiFloating("EmojiSlot", TranslationData::floating().game_chat_emoteEmptySlot()->copy(), item);
}

void GameChatPublic::ProcessEmojiClick(const GameChatItem& item)
{
    // Also called by the collection, so both pages send, close and count towards the achievement
    // in the same way.
    if (const auto* emote = dynamic_cast<const GameChatEmote*>(&item))
        Network::Chat().SendEmote(emote->EmoteData());
    else if (const auto* emoji = dynamic_cast<const GameChatEmoji*>(&item))
        Network::Chat().SendEmoji(emoji->EmojiData());
    Close();
    MatchHost::Achievements().Increment("a_emojis10");
    GameData::audio().sfx_ChatSidebarMessageSent()->Play();
}

void GameChatPublic::OnMessageClick(const GameChatItem& item)
{
    // The cast holds because only CreateMessages attaches this handler, and it does so to
    // GameChatMessage items.
    Network::Chat().SendMessage(static_cast<const GameChatMessage&>(item).MessageData());
    Close();
    GameData::audio().sfx_ChatSidebarMessageSent()->Play();
}

// Above the cell, and within the panel whatever the column.
void GameChatPublic::ShowEmojiFloating(std::string_view id, std::string_view message, const GameChatItem& item)
{
    constexpr glm::vec2 size(380, 40);
    constexpr float aside = 130, above = 50;
    const int column = item.Index() % columns;
    // Column 0 moves the text 130 to the right with 0 as the horizontal part of the last argument,
    // column 1 leaves it centred with 0.5, and column 2 moves it 130 to the left with 1.
    FloatingTextManager::Create(id, message, item.Self().Position(), *item.Self().Parent()->OwnRectangle(), size,
                                {float(1 - column) * aside, above}, {float(column) / 2, 0.5f});
}
