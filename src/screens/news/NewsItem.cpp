/*
 * Fills a letter's card from a post or a direct message, folds and unfolds it, fetches its picture
 * and reports when it was read. Clicks change the open state, and Unfold works out all heights
 * from that state, the text and the picture, so whatever alters one of these calls Unfold again.
 * Step keeps asking TrackRead whether the post can be seen. Whether a post was read or its button
 * reported is kept in CachedPrefs under its id, not in the card. Answers that come late hold a Ref
 * to the card, as the screen may have destroyed it.
 */
#include "screens/news/NewsItem.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/CachedPrefs.h"
#include "core/values/DateTimeHelpers.h"
#include "core/values/DictionaryUtil.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/WebAddress.h"
#include "engine/base/Worker.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "screens/news/NewsScreen.h"
#include "screens/news/OpenHyperlinks.h"
#include "screens/store/StoreScreen.h"
#include "ui/elements/OnPaper.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/WebLink.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
constexpr float heightCompact = 320; // at least
constexpr float pictureGap = 16;
constexpr double unfoldTime = 0.25, sealFallTime = 0.45;
constexpr double askAgainAfter = 0.5;
constexpr double pictureTimeout = 20;
// 8 << 20 bytes are 8 MiB.
constexpr std::size_t largestPicture = 8 << 20;

std::string ReadKey(int id)
{
    return fmt::format("newsRead_{}", id);
}

std::string ActionKey(int id)
{
    return fmt::format("newsOnClickAction_{}", id);
}
} // namespace

void NewsItem::Setup(const Json& post)
{
    using Read = DictionaryUtil;
    _id = Read::Get<int>(post, "id");
    _body = Read::Get<std::string>(post, "body");
    _imageUrl = Read::Get<std::string>(post, "image");
    _isAlert = Read::Get<int>(post, "alert") == 1;
    // Taken from the layout before Unfold changes it: this is the height of the text in a closed
    // letter.
    _txtBodyInitialHeight = Body().Place().Height();
    const DateTime date = DateTimeHelpers::UnixTimestampToLocalDateTime(double(Read::Get<int64_t>(post, "dateUTC")));
    PartFinder::Get<Label>(Self(), "title")->SetText(Read::Get<std::string>(post, "title"));
    PartFinder::Get<Label>(Self(), "when/date")->SetText(DateTimeHelpers::ToShortDateString(date));
    PartFinder::Get<Label>(Self(), "when/date")->SetEnabled(!Read::Get<bool>(post, "hideDate"));
    PartFinder::Get(Self(), "alert")->SetActive(_isAlert);
    int category = Read::Get<int>(post, "category");
    // A number without an icon falls back to general news: 7 becomes 3, so the sprite is
    // "news_icon_3".
    if (category < 0 || category > int(eCategoryIcon::coolStuff)) category = int(eCategoryIcon::generalNews);
    PartFinder::Get<Image>(Self(), "icon")->SetSprite(fmt::format("news_icon_{}", category));
    Body().SetText(OnPaper(_body));
    SetUpButtons(post);
    // The backend's word replaces what was stored here. It has to come before ShowRead and IsRead,
    // which look at the stored value.
    CachedPrefs::Set(ReadKey(_id), Read::Get<int>(post, "viewed") == 1);
    ShowRead();
    // An alert that wasn't read opens by itself. This starts an animation, which the Unfold after
    // it ends at once, so the card appears at its full size.
    SetIsExpanded(_isAlert && !IsRead());
    Unfold(true);
}

void NewsItem::SetUpButtons(const Json& post)
{
    _buttonAction = eButtonAction(DictionaryUtil::Get<int>(post, "buttonAction"));
    _buttonUrl = DictionaryUtil::Get<std::string>(post, "buttonUrl");
    PartFinder::Get<OpenHyperlinks>(Self(), "body")->OnNonLinkClicked.Add(*this, [this] { OnClickExpand(); });
    PartFinder::Get<HoverButton>(Self(), "expand")->Clicked.Add(*this, [this] { OnClickExpand(); });
    HoverButton* action = PartFinder::Get<HoverButton>(Self(), "action");
    action->Clicked.Add(*this, [this] { OnClickAction(); });
    PartFinder::Get<Label>(Self(), "action/caption")->SetText(DictionaryUtil::Get<std::string>(post, "buttonCaption"));
    UIExtension::SetVisible(*action, LeadsSomewhere());
}

// The button is hidden if this is false: a link needs an address and a device other than a TV, the
// other actions need their screen to exist.
bool NewsItem::LeadsSomewhere() const
{
    using enum eButtonAction;
    using eState = BaseScreen::eState;
    switch (_buttonAction) {
    case links:
        return !_buttonUrl.empty() && !Platform::isTvOS();
    case store:
        return UIManager::Get(eState::store);
    case settings:
        return UIManager::Get(eState::settings);
    case helpcenter:
        return UIManager::Get(eState::helpCenter);
    default:
        return false;
    }
}

void NewsItem::Setup(const ZorvDirectMessage::DirectMessageData& message)
{
    _txtBodyInitialHeight = Body().Place().Height();
    Body().SetText(OnPaper(message.Message));
    PartFinder::Get<Label>(Self(), "date")->SetText(DateTimeHelpers::ToShortDateString(message.Time));
    // The id is still 0 here. Marked as read, a message doesn't add to the screen's count of
    // unread items.
    CachedPrefs::Set(ReadKey(_id), true);
    _isExpanded = true;
    Unfold(true);
}

Label& NewsItem::Body() const
{
    return *PartFinder::Get<Label>(Self(), "body");
}

Selectable* NewsItem::ExpandButton() const
{
    return PartFinder::Get<Selectable>(Self(), "expand");
}

bool NewsItem::IsRead() const
{
    return CachedPrefs::Get(ReadKey(_id), false);
}

// The seal breaks and falls off.
void NewsItem::SetIsRead(bool isRead)
{
    // Asked before the new value is stored, or it would be false each time. Only the change from
    // unread to read lets the seal fall.
    const bool isNews = isRead && !IsRead();
    CachedPrefs::Set(ReadKey(_id), isRead);
    ShowRead();
    if (!isNews) return;
    Image* seal = PartFinder::Get<Image>(Self(), "icon");
    // ShowRead has just hidden the seal, so it is brought back for its fall and hidden again at
    // the end.
    UIExtension::Show(*seal);
    Tween::Rotation(seal->Self(), {0, 0, -35}, sealFallTime).SetEase(Ease::QuadIn);
    Tween::AnchoredY(seal->Place(), seal->Place().AnchoredPosition().y - 120, sealFallTime).SetEase(Ease::QuadIn);
    Tween::Alpha(*seal, 0, sealFallTime).SetEase(Ease::QuadIn).OnDone([seal] { UIExtension::Hide(*seal); });
}

void NewsItem::ShowRead()
{
    PartFinder::Get(Self(), "icon")->SetActive(!IsRead());
    PartFinder::Get<Image>(Self(), "when/tick")->SetSprite(IsRead() ? "tick_small_green" : "tick_small_grey");
    Self().Get<Shape>()->SetStyle(IsRead() ? "letter-read" : "letter");
}

void NewsItem::SetIsExpanded(bool isExpanded)
{
    _isExpanded = isExpanded;
    if (_isExpanded) {
        // The open state is set first, because TrackRead lets an open letter count as seen in
        // full.
        TrackRead();
        LoadImage();
    }
    Unfold(false);
}

void NewsItem::OnClickExpand()
{
    // A press gives a picture that failed another try. SetIsExpanded alone doesn't, so one failure
    // isn't followed by request after request.
    _isImageMissing = false;
    SetIsExpanded(!_isExpanded);
}

// As high as it has to be; the others make room.
void NewsItem::Unfold(bool atOnce)
{
    Label& body = Body();
    // Kept so that RectChanged can tell a new width from the changes of height made here.
    _width = Place().Width();
    const float whole = body.PreferredSize(body.Place().Width()).y;
    const float picture = _isExpanded ? PictureHeight() : 0;
    // An open letter is never lower than a closed one, even if its text is short.
    const float text = _isExpanded ? std::max(whole, _txtBodyInitialHeight) : _txtBodyInitialHeight;
    // The rest of the card keeps its height. With a closed text of 174 that rest is 320 - 174 =
    // 146, so an open text of 400 without a picture makes 546.
    const float height = heightCompact - _txtBodyInitialHeight + text + picture;
    if (Object* part = Self().Find("picture")) {
        part->SetActive(picture > 0);
        part->OwnRectangle()->SetHeight(std::max(picture - pictureGap, 0.0f));
        // The hint that there is more shows on a closed letter whose text is cut or which has a
        // picture to unfold.
        PartFinder::Get(Self(), "more")->SetActive(!_isExpanded && (whole > text || IsImageAvailable()));
    }
    // The running animation would go on setting its own heights against the new ones.
    _unfolding.Kill();
    // Starts from the heights of this moment, so a letter pressed halfway through turns round
    // without a jump.
    const auto show = [this, textFrom = body.Place().Height(), text, from = Place().Height(), height](float share) {
        Body().Place().SetHeight(glm::mix(textFrom, text, share));
        Place().SetHeight(glm::mix(from, height, share));
    };
    if (atOnce) return show(1);
    _unfolding = Tween::Value(0, 1, unfoldTime, show);
    _unfolding.SetOwner(*this);
}

void NewsItem::RectChanged()
{
    // Another width wraps the text anew and so needs other heights. Changes of height alone are
    // passed over, or Unfold would set itself off again. A width of 0 means that nothing was laid
    // out yet.
    if (_width != 0 && std::abs(Place().Width() - _width) > 1) Unfold(true);
}

void NewsItem::Step()
{
    if (Object* spinner = Self().Find("picture/spinner"); spinner && spinner->IsActiveInTree())
        spinner->SetLocalRotation(glm::angleAxis(float(-Clock::Unscaled() * glm::radians(360.0)), glm::vec3(0, 0, 1)));
    // Tried on each step, as scrolling alone can bring a post into view. Messages have id 0 and
    // are left out.
    if (_id) TrackRead();
}

// Reports the post as read once its position is within the view's height and its text isn't cut
// off by being closed. The card changes only when the backend has agreed.
void NewsItem::TrackRead()
{
    if (IsRead() || _body.empty()) return;
    const float height = UIManager::WorldToViewportPosition(Self().Position()).y;
    if (height < 0 || height > 1) return;
    if (!_isExpanded && Body().IsCut()) return;
    if (_isLoadingTrackRead) {
        // A failed call leaves the flag set, so this wait is also what allows the next try: half a
        // second later the flag falls, and a later step asks again.
        if (Clock::Unscaled() - _loadingTrackReadTime > askAgainAfter) _isLoadingTrackRead = false;
        return;
    }
    // Reading can wait for other calls, since the next step comes back here.
    if (Server::IsBusy()) return;
    _isLoadingTrackRead = true;
    _loadingTrackReadTime = Clock::Unscaled();
    GameData::serverApi().NewsRead()->Call(
        [self = Ref<NewsItem>(this)](const DServerApi&, int error) {
            if (error != SUCCESS || !self) return;
            self->SetIsRead(true);
            self->_isLoadingTrackRead = false;
            // The stored count has to follow, but only while the screen is still the current one.
            if (NewsScreen* news = UIManager::news(); news->IsCurrentState()) news->CountAndStoreUnreadItems();
        },
        Json::List{_id});
}

void NewsItem::OnClickAction()
{
    // The report is sent until one has succeeded. The player doesn't wait for it: the action
    // follows at once either way.
    if (!CachedPrefs::Get(ActionKey(_id), false)) ReportAction();
    FollowAction();
}

// Once for each post.
void NewsItem::ReportAction() const
{
    GameData::serverApi().NewsUrl()->Call(
        [id = _id](const DServerApi& item, int error) {
            Log::Info(fmt::format("Data.serverApi.newsUrl {}, isOk: {}, error: {}", id, item.isOk(), error));
            if (error == SUCCESS) CachedPrefs::Set(ActionKey(id), true);
        },
        Json::List{_id});
}

void NewsItem::FollowAction() const
{
    using enum eButtonAction;
    using eState = BaseScreen::eState;
    if (_buttonAction == links) {
        const std::string address = (_buttonUrl.starts_with("www.") ? "https://" : "") + _buttonUrl;
        if (WebAddress(address).isWeb) WebLink::OpenUrl(address);
    }
    if (_buttonAction == eButtonAction::store) UIManager::Store()->Open(StoreCategoryType::Offer);
    if (_buttonAction == settings) UIManager::Goto(eState::settings);
    if (_buttonAction == helpcenter) UIManager::Goto(eState::helpCenter);
}

float NewsItem::PictureHeight() const
{
    constexpr float waiting = 140;
    if (!IsImageAvailable() || _isImageMissing) return 0;
    // Until its size is known the picture gets a fixed room of 140 + 16 = 156 for the spinner.
    if (!isImageLoaded()) return waiting + pictureGap;
    const glm::vec2 size = (*_imgBodyTexture)->Size();
    // Fills the width and keeps its proportions: 800 by 400 on a width of 600 is 300 high, 316
    // with the gap. Unfold takes the gap off again for the picture itself.
    return PartFinder::Get(Self(), "picture")->OwnRectangle()->Width() * size.y / size.x + pictureGap;
}

void NewsItem::LoadImage()
{
    // The request in _lastILoadPicture also marks that loading is under way, so closing and
    // opening the letter doesn't start a second one.
    if (!IsImageAvailable() || isImageLoaded() || *_lastILoadPicture || _isImageMissing) return;
    if (!WebAddress(_imageUrl).isWeb) {
        _isImageMissing = true;
        return;
    }
    _lastILoadPicture = std::make_unique<HttpRequest>(_imageUrl);
    (*_lastILoadPicture)->SetTimeout(pictureTimeout);
    (*_lastILoadPicture)->SetSizeLimit(largestPicture);
    (*_lastILoadPicture)->Send([self = Ref<NewsItem>(this)](HttpRequest& request) {
        // A failed request goes on without data, so it too ends in OnImageLoaded, where the
        // request is let go.
        const bool isHere = request.GetResult() == HttpRequest::Result::Success;
        BackgroundResult([file = isHere ? request.Text() : ""] { return Picture::Decode(file); },
                         [self](const Picture& picture) {
                             if (self) self->OnImageLoaded(picture);
                         });
    });
}

void NewsItem::OnImageLoaded(const Picture& picture)
{
    // Let go even if the picture is empty; otherwise LoadImage would take it for a request still
    // running and never try again.
    _lastILoadPicture = nullptr;
    _isImageMissing = picture.IsEmpty();
    if (!_isImageMissing) _imgBodyTexture = std::make_unique<Texture>(picture, Texture::Filter::Mipmaps);
    Image* image = PartFinder::Get<Image>(Self(), "picture/image");
    image->SetTexture(_imgBodyTexture->get());
    UIExtension::SetVisible(*image, isImageLoaded());
    PartFinder::Get(Self(), "picture/spinner")->SetActive(false);
    // The room held for the spinner changes to the picture's real height, or to none if it is
    // missing.
    Unfold(false);
}
