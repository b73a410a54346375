#pragma once
#include "backend/social/ZorvDirectMessage.h"
#include "core/values/EnumUtil.h"
#include "engine/base/HttpRequest.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class Label;

// A letter on the news screen: a post to everybody, or a message to this player. Closed it shows how it begins; a press
// unfolds it. Whoever could see all of it has read it.
class NewsItem final : public UIComponent {
public:
    enum class eButtonAction { none = 0, links = 1, store = 2, settings = 3, helpcenter = 4 };
    enum class eCategoryIcon { undefined = 0, hotTip = 1, technical = 2, generalNews = 3, coolStuff = 4 };

    void Setup(const Json& post); // as the backend sends it
    void Setup(const ZorvDirectMessage::DirectMessageData& message);

    bool IsRead() const;
    void SetIsRead(bool isRead);
    bool IsExpanded() const { return _isExpanded; }
    void SetIsExpanded(bool isExpanded);
    bool IsAlert() const { return _isAlert; }
    bool IsImageAvailable() const { return !_imageUrl.empty(); }
    bool isImageLoaded() const { return *_imgBodyTexture != nullptr; }
    Selectable* ExpandButton() const; // all of it

    void Step() override;
    void RectChanged() override;

private:
    void SetUpButtons(const Json& post);
    bool LeadsSomewhere() const; // the action button
    void OnClickExpand();
    void OnClickAction();
    void ReportAction() const;
    void FollowAction() const;
    void TrackRead();
    void ShowRead();
    void LoadImage();
    void OnImageLoaded(const Picture& picture);
    void Unfold(bool atOnce);
    float PictureHeight() const;
    Label& Body() const;

    int _id = 0; // 0: a message to this player alone
    std::string _body, _buttonUrl, _imageUrl;
    eButtonAction _buttonAction = eButtonAction::none;
    bool _isAlert = false, _isExpanded = false;
    bool _isLoadingTrackRead = false;
    double _loadingTrackReadTime = 0;
    float _txtBodyInitialHeight = 174, _width = 0;
    bool _isImageMissing = false; // it couldn't be had since the letter was opened
    Fresh<std::unique_ptr<Texture>> _imgBodyTexture;
    Fresh<std::unique_ptr<HttpRequest>> _lastILoadPicture;
    Tween _unfolding;
};

template <> inline constexpr auto EnumNames<NewsItem::eCategoryIcon> =
    NamesInOrder<NewsItem::eCategoryIcon>({"undefined", "hotTip", "technical", "generalNews", "coolStuff"});
