/*
 * Asks the player for a review and records the answer. IsDue decides whether it is time, Open
 * shows the question, and the buttons lead through Close to OnCloseComplete, which hides the popup
 * and tells the caller. The answer is kept apart from the closing: it goes into the review state
 * through the Later button or through Answer, which may run after the popup has gone.
 */
#include "screens/menus/HomeReviewPopup.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "data/DLink.h"
#include "data/GameData.h"
#include "engine/base/MainThread.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/text/Literal.h"
#include "platform/android/ZorvNativeAndroid.h"
#include "ui/elements/TitledText.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/WebLink.h"

bool HomeReviewPopup::IsDue(int gamesCompleted)
{
    constexpr int first = 3, pause = 25;
    using enum Zorv::ReviewStateType;
    if (Platform::isStandalone() || !Zorv::WonLastGame()) return false;
    if (Zorv::ReviewState() == NeverReview || Zorv::ReviewState() == HasReviewed) return false;
    // The first question needs three completed games, each later one 25 more than at the last
    // question. Asked at 4, the player is asked again from 29 on, once the last game was won.
    return Zorv::SeenInitialReviewPopup() ? gamesCompleted - Zorv::LastReviewGamesPlayed() >= pause
                                          : gamesCompleted >= first;
}

void HomeReviewPopup::Init()
{
    BaseModule::Init();
    _overlay = Get<Graphic>("Overlay");
    _container = Get("Container");
    _title = Get<Label>("Container/title");
    _message = Get<Label>("Container/message");
    _reviewButton = Get<Button>("Container/buttons/Review Button");
    _overlay->SetAlpha(0);
    _reviewButton->Clicked.Add(*this, [this] { OnReviewClick(); });
    Get<Button>("Container/buttons/Later Button")->Clicked.Add(*this, [this] {
        Zorv::SetReviewState(Zorv::ReviewStateType::ReviewLater);
        Close(true);
    });
    Get<Button>("Container/Close Button")->Clicked.Add(*this, [this] { Close(true); });
    Hide();
}

void HomeReviewPopup::Open(std::function<void()> closeCallback)
{
    constexpr double delay = 0.75;
    // Close lifts the freeze by this same name, so the two must stay alike, or the focus would
    // remain caught here.
    if (Platform::isTvOS()) UIManager::current->hoverManager->EnableFreeze("HomeReviewPopup", &Self());
    _isOpen = true;
    Zorv::SetSeenInitialReviewPopup(true);
    OnClose = std::move(closeCallback);
    auto [title, message] = TitledText(UICopy::Row("ui_rateApp_requestsAlert")->Vars(Literal(Zorv::DisplayName())));
    _title->SetText(title);
    _message->SetText(message);
    // A closing animation that still runs would shrink the container again and at its end call
    // OnCloseComplete, which hides the popup just opened.
    Tween::KillAll(*_overlay);
    Tween::KillAll(*_container);
    // The tweens wait 0.75 seconds. After a Close without animation the container still has its
    // full size and would be seen standing there until they begin.
    _overlay->SetAlpha(0);
    _container->SetLocalScale({0, 0, 1});
    Show();
    Tween::Alpha(*_overlay, 0.8f, 0.2).SetDelay(delay);
    Tween::Scale(*_container, glm::vec3(1), 0.5).SetEase(Ease::BackOut).SetDelay(delay);
    if (Platform::isTvOS()) UIManager::current->hoverManager->SetFocus(_reviewButton.Get());
}

void HomeReviewPopup::Close(bool animate)
{
    Tween::KillAll(*_overlay);
    Tween::KillAll(*_container);
    if (Platform::isTvOS()) UIManager::current->hoverManager->DisableFreeze("HomeReviewPopup");
    if (!animate) return OnCloseComplete();
    Tween::Alpha(*_overlay, 0, 0.2).SetDelay(0.2);
    // The end hangs on this tween because it is the longer one: the overlay is done after 0.4
    // seconds, the container after 0.5.
    Tween::Scale(*_container, {0, 0, 1}, 0.5).SetEase(Ease::BackIn).OnDone([this] { OnCloseComplete(); });
}

void HomeReviewPopup::OnCloseComplete()
{
    _isOpen = false;
    _overlay->SetAlpha(0);
    Hide();
    // OnClose is emptied before the call, since the callback may open the popup again and set a
    // new one, which must not be wiped out afterwards. It also keeps a second closing from calling
    // it twice.
    if (auto closed = std::exchange(OnClose, nullptr)) closed();
}

void HomeReviewPopup::OnReviewClick()
{
    const std::string store(GameData::link().link_Zorv()->PlatformLink());
    // Without a store link neither branch runs: the popup closes and the review state stays as it
    // was.
    if (Platform::isAndroid() && !store.empty())
        AskAndroid(store);
    else if (!store.empty())
        WebLink::OpenUrl(store, WebLink::LinkType::TarvexAppStore, [](OverlayPopup::Response response) {
            using enum Zorv::ReviewStateType;
            Answer(response == OverlayPopup::Response::Confirm ? HasReviewed : ReviewLater);
        });
    Close(false);
}

void HomeReviewPopup::AskAndroid(const std::string& store)
{
    const std::string text = UICopy::Row("ui_rateApp_requestsAlert")->Vars(Zorv::DisplayName());
    const auto [title, message] = TitledText(text);
    const auto word = [](std::string_view row) { return std::string(UICopy::Row(row)->copy()); };
    ZorvNativeAndroid::Popup::ShowRateUs(std::string(title), std::string(message), store, word("ui_rateApp_yes"),
                                         word("ui_rateApp_later"), word("ui_rateApp_no"),
                                         [](ZorvNativeAndroid::Popup::RateUsResponse response) {
                                             using enum Zorv::ReviewStateType;
                                             using enum ZorvNativeAndroid::Popup::RateUsResponse;
                                             // The answer is carried over to the main thread
                                             // before the review state is touched. The response is
                                             // captured by value, as the outer callback may have
                                             // returned by then.
                                             MainThread::Run([response] {
                                                 // Any response other than the three buttons writes
                                                 // the present state back, so the player can be asked
                                                 // again under the same rules as before.
                                                 Answer(response == Yes     ? HasReviewed
                                                        : response == Later ? ReviewLater
                                                        : response == No    ? NeverReview
                                                                            : Zorv::ReviewState());
                                             });
                                         });
}

void HomeReviewPopup::Answer(Zorv::ReviewStateType state)
{
    Zorv::SetReviewState(state);
    // The state is set for everybody, but the user settings are updated only for a player who is
    // logged in.
    if (Zorv::IsLoggedIn()) Zorv::UpdateUserSettings({}, false);
}
