/*
 * Drives the real overlay above plain screens: popups, friend messages, spinner, bubbles and
 * title, and also translated texts and web links. Popups report through the callback from Note,
 * which appends to answers, so a test can check who was answered, how and in which order. Popup,
 * bubble and title share the overlay's space and its fade, and many tests are about which of them
 * gives way. Slides and delays advance while Loop::RunFor runs, so the length of a wait decides
 * whether something is still coming, open or gone.
 */
#include "ScreenFixture.h"
#include "assets/AssetComponents.h"
#include "core/settings/Config.h"
#include "data/TranslationData.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "engine/text/Literal.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include "ui/widgets/LinkSelector.h"
#include "ui/widgets/WebLink.h"
#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace {
class OverlayTest : public ScreenFixture {
protected:
    using Type = OverlayPopup::Type;
    using Response = OverlayPopup::Response;

    void SetUp() override
    {
        ScreenFixture::SetUp();
        GoTo(eState::home);
    }
    // The number is the response's value: 0 from the OK button, 1 from the cancel button, 2 where
    // a popup is replaced or runs out of time.
    OverlayPopup::Answer Note(const std::string& who)
    {
        return [this, who](Response response) { answers.push_back(who + " " + std::to_string(int(response))); };
    }
    // The line break in the text parts the title from the body; without one, as in "Last", the
    // text is the title.
    void Open(Type type, const std::string& who, bool ok = true, const std::string& text = "Title\nBody")
    {
        using Handle = OverlayPopup::HandleType;
        Popup().Open(type, ok, false, Note(who), OverlayPopup::ContentType::None, Handle::Automatic, Handle::Automatic,
                     text);
    }
    // The path starts at the overlay, so a popup's label needs "popup/" in front, unlike a Find on
    // the popup itself.
    std::string Shown(const char* path) { return Overlay().Self().Find(path)->Get<Label>()->VisibleText(); }
    float Darkness() { return Overlay().Self().Find("fade")->Get<Image>()->Alpha(); }

    std::vector<std::string> answers;
};
} // namespace

TEST_F(OverlayTest, TheMoreImportantPopupStays)
{
    Open(Type::Error, "error");
    Open(Type::Info, "info"); // dropped, unanswered
    EXPECT_EQ(answers, std::vector<std::string>{});
    Open(Type::Attention, "question");
    EXPECT_EQ(answers, std::vector<std::string>{"error 2"});
    Popup().OnClickOk(); // it still slides in
    EXPECT_TRUE(Popup().isOpen());
    std::vector<Response> heard; // by somebody else
    const EventToken listening = Popup().OnResponse().Add([&](Response answer) { heard.push_back(answer); });
    Loop::RunFor(1);
    EXPECT_NEAR(Darkness(), 0.8, 0.01);
    Click(*Popup().Self().Find("buttons/btnOk"));
    EXPECT_EQ(answers.back(), "question 0");
    Loop::RunFor(1);
    EXPECT_FALSE(Popup().Self().IsActive());
    EXPECT_EQ(Darkness(), 0);
    Open(Type::Error, "next");
    // The listener has heard the one confirmation and nothing of this popup, which is skipped in
    // the moment it opens.
    Popup().OnClickSkip();
    EXPECT_EQ(heard, std::vector{Response::Confirm});
}

TEST_F(OverlayTest, WhereAYesLosesTheMatchTheWayBackIsLargerAndHasTheFocus)
{
    // Opens the question and compares the two answers by width. The focus must be on the yes
    // exactly when the yes is the wider one, so the result tells both.
    auto isYesLarger = [](const char* question) {
        Popup().Open(Type::Attention, true, true, {}, UICopy::Row(question));
        const Object& answers = *Popup().Self().Find("buttons");
        const Object &yes = *answers.Find("btnOk"), &no = *answers.Find("btnCancel");
        const bool isLarger = yes.OwnRectangle()->Width() > no.OwnRectangle()->Width();
        EXPECT_EQ(EventSystem::Selected(), isLarger ? &yes : &no);
        return isLarger;
    };
    EXPECT_FALSE(isYesLarger("popup_gameExitGame"));
    EXPECT_TRUE(isYesLarger("popup_quitApp"));
}

TEST_F(OverlayTest, AnAnswerCanOpenTheNextPopup)
{
    Popup().Open(Type::Info, true, false, [this](Response) { Open(Type::Info, "next"); }, UICopy::Row("popup_quitApp"));
    Loop::RunFor(0.5);
    // The callback opens "next" while this popup is being answered, and closing the old one must
    // not close the new one with it.
    Popup().OnClickOk();
    Loop::RunFor(0.5);
    EXPECT_TRUE(Popup().isOpen());
    EXPECT_TRUE(Popup().Self().IsActive());
    EXPECT_EQ(Shown("popup/txtTitle"), "Title");

    // One that is replaced is answered first, and what that opens goes unanswered.
    Popup().Open(
        Type::Info, true, false, [this](Response) { Open(Type::Error, "lost"); }, UICopy::Row("popup_quitApp"));
    EXPECT_EQ(answers, std::vector<std::string>{"next 2"});
    // "last" replaces the question, whose callback opens "lost" in the middle of that. Though
    // "lost" is an Error and "last" an Info, "last" is what stays, and no "lost 2" is noted.
    Open(Type::Info, "last", true, "Last");
    EXPECT_EQ(Shown("popup/txtTitle"), "Last");
    EXPECT_EQ(answers, std::vector<std::string>{"next 2"});
}

TEST_F(OverlayTest, PopupsStayAsLongAsTheirTextNeeds)
{
    struct Case {
        Type type;
        bool ok;
        int characters;
        double seconds; // 0: until it is answered
    };
    // Length counts for an Error without a button: 20 characters give 2 seconds and 100 give 3.5,
    // while an Info of 100 stays at 2. An Error with a button and an Attention wait for their
    // answer.
    for (const Case& one : {Case{Type::Info, true, 10, 2},
                            {Type::Info, false, 100, 2},
                            {Type::Error, false, 20, 2},
                            {Type::Error, false, 100, 3.5},
                            {Type::Error, true, 10, 0},
                            {Type::Attention, true, 10, 0}}) {
        Open(one.type, "x", one.ok, "T\n" + std::string(std::size_t(one.characters), 'a'));
        // Looks 0.1 seconds before and 0.1 after the expected end, so at 3.4 and 3.6 seconds for
        // 3.5. What waits for an answer must still be there after 20.
        Loop::RunFor(one.seconds ? one.seconds - 0.1 : 20);
        EXPECT_TRUE(Popup().isOpen()) << int(one.type) << one.characters;
        Loop::RunFor(0.2);
        EXPECT_EQ(Popup().isOpen(), one.seconds == 0);
        // Those that wait are still open here and would be in the way of the next case.
        Popup().Close();
        Loop::RunFor(1);
    }
}

TEST_F(OverlayTest, LinksKeepTheMessageFromBeingDismissed)
{
    Open(Type::Error, "x", false, "T\nAsk <style=Link>www.example.com</style>");
    EXPECT_FALSE(Popup().Self().Find("btnSkip")->IsActive());
    bool isPressed = false;
    Popup().SetLinkCallback([&] { isPressed = true; }, 0, false);
    auto& text = *Popup().Self().Find("txtBody");
    text.Get<LinkSelector>()->OpenLink(0);
    EXPECT_TRUE(isPressed);
    // This text has no link, so the body loses the selector it got for the last one and the skip
    // button returns. The body object itself is the same, which is why the reference from above
    // can still be used.
    Open(Type::Error, "x", false, "T\nNothing to see");
    EXPECT_FALSE(text.Get<LinkSelector>());
    EXPECT_TRUE(Popup().Self().Find("btnSkip")->IsActive());
}

TEST_F(OverlayTest, FriendsAskUntilTheyAreAnswered)
{
    RegisterAssetComponents();
    Popup().FriendsMessage()->OpenNotificationInfo("", "<size=900>Amara", "", "wants to be your friend", true, true,
                                                   Note("friend"));
    // A message with answers outlasts 15 seconds, where the one without them, further down, is
    // gone after 2.5 with a 2.
    Loop::RunFor(15);
    // The name is shown letter for letter, so its tag has no effect on the size, whereas the tags
    // in the info text below are applied and vanish from view.
    EXPECT_EQ(Shown("popup/friendsMessage/txtName"), Literal("<size=900>Amara"));
    Click(*Popup().Self().Find("friendsMessage/btnNo"));
    EXPECT_EQ(answers, std::vector<std::string>{"friend 1"});
    Loop::RunFor(1);
    Popup().FriendsMessage()->OpenNotificationInfo("", "Amara", "", "is <b>here</b>", false, false, Note("notice"));
    EXPECT_EQ(Shown("popup/friendsMessage/txtInfo"), "is here");
    Loop::RunFor(2.5);
    EXPECT_EQ(answers.back(), "notice 2");
}

TEST_F(OverlayTest, AQuestionHasRoomForItsAnswersWhateverCameBefore)
{
    RegisterAssetComponents();
    Window::SetSize({720, 1280}); // the answers stand below the text
    const auto height = [](bool hasAnswers) {
        Popup().FriendsMessage()->OpenNotificationInfo("", "Amara", "", "is here", hasAnswers, hasAnswers, {});
        Loop::RunFor(1);
        return Popup().Place().Height();
    };
    // The order matters: the notice in the middle shrinks the popup, and the second question must
    // get the full height again and not what the notice left.
    const float room = height(true);
    EXPECT_LT(height(false), room);
    EXPECT_EQ(height(true), room);
}

TEST_F(OverlayTest, NoticesDontInterruptWhoWrites)
{
    Click(*Build("<Canvas><TextField name='field' shape='plain' size='300 50'/></Canvas>").Find("field"));
    EXPECT_TRUE(UIManager::IsWriting());
    Open(Type::Info, "notice");
    Loop::RunFor(0.5);
    EXPECT_TRUE(UIManager::IsWriting());
    Open(Type::Attention, "question");
    EXPECT_FALSE(UIManager::IsWriting());
}

TEST_F(OverlayTest, TheSpinnerIsOnlySeenWhenItTakesLong)
{
    OverlaySpinner& spinner = *Overlay().Spinner();
    spinner.Open(false, true, UICopy::Row("ui_spinner_lobby_loading"));
    Loop::RunFor(0.45);
    EXPECT_EQ(spinner.CanvasGroup()->Alpha(), 0);
    // Still invisible after 0.45 seconds, the spinner already takes the input in the middle. HitAt
    // may find nothing, and then an empty name fails the check in place of a null access.
    EXPECT_EQ(EventSystem::HitAt({960, 540}) ? EventSystem::HitAt({960, 540})->Self().Name() : "", "spinner");
    spinner.Open(true, false, UICopy::Row("ui_settings_spinner_processing")); // only another text
    EXPECT_EQ(Shown("spinner/bkg/txt"), TranslationData::copy().Text("ui_settings_spinner_processing"));
    Loop::RunFor(2);
    EXPECT_EQ(spinner.CanvasGroup()->Alpha(), 1);
    spinner.Close();
    EXPECT_FALSE(spinner.Self().IsActive());
    EXPECT_FALSE(spinner.IsOpen());
}

TEST_F(OverlayTest, AnAnswerCountsAtOnceWhileABubbleIsOpen)
{
    Rectangle& target = *Overlay().Self().Find("btnHelp")->OwnRectangle();
    Overlay().Tooltip()->Open(TranslationData::tooltip().Item("tip_homeProfileButton"), target);
    Loop::RunFor(1);
    Open(Type::Attention, "question");
    Loop::RunFor(1);
    // One click has to do: if it only closed the bubble, there would be no answer.
    Click(*Popup().Self().Find("buttons/btnOk"));
    EXPECT_EQ(answers, std::vector<std::string>{"question 0"});
    Loop::RunFor(1);
    EXPECT_FALSE(Overlay().Tooltip()->isOpen());
}

TEST_F(OverlayTest, TheDarknessStaysWhileSomethingNeedsIt)
{
    Rectangle& target = *Overlay().Self().Find("btnHelp")->OwnRectangle();
    Overlay().Tooltip()->Open(TranslationData::tooltip().Item("tip_homeProfileButton"), target);
    Loop::RunFor(1);
    Open(Type::Info, "notice");
    Loop::RunFor(1);
    Tap(KeyCode::Escape); // the notice goes, the bubble stays
    Loop::RunFor(1);
    EXPECT_TRUE(Overlay().Tooltip()->isOpen());
    EXPECT_NEAR(Darkness(), 0.8, 0.01);
    // Now the other way round: the bubble goes first, and the question alone has to keep the fade
    // at 0.8.
    Open(Type::Attention, "question");
    Loop::RunFor(1);
    Overlay().Tooltip()->Close();
    Loop::RunFor(1);
    EXPECT_NEAR(Darkness(), 0.8, 0.01);
    Popup().OnClickOk();
    Loop::RunFor(1);
    EXPECT_EQ(Darkness(), 0);
}

TEST_F(OverlayTest, AClickOnWhatABubbleLightsUpCounts)
{
    GoTo(eState::game);
    OverlayTooltip& tooltip = *Overlay().Tooltip();
    Button& first = *UIManager::current->Self().Find("first")->Get<Button>();
    Button& second = *UIManager::current->Self().Find("second")->Get<Button>();
    int clicks = 0, others = 0, closed = 0;
    const EventToken counting = first.Clicked.Add([&] { ++clicks; });
    const EventToken countingOthers = second.Clicked.Add([&] { ++others; });
    // After the click on second, others is 0 and closed is 1. The click on first then raises
    // clicks to 1 and leaves closed as it is.
    for (Button* clicked : {&second, &first}) { // what is dark only closes the bubble
        tooltip.Open(TranslationData::tooltip().Item("tip_homeProfileButton"), first.Place());
        tooltip.SetTooltipClosedCallback([&] { ++closed; }, false);
        Loop::RunFor(1);
        Click(clicked->Self());
        Loop::RunFor(1);
        EXPECT_FALSE(tooltip.isOpen());
    }
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(others, 0);
    EXPECT_EQ(closed, 1); // no further bubble follows on a click that counts
}

TEST_F(OverlayTest, TooltipsPointAtTheirElement)
{
    GoTo(eState::game);
    OverlayTooltip& tooltip = *Overlay().Tooltip();
    Rectangle& first = *UIManager::current->Self().Find("first")->OwnRectangle();
    Rectangle& second = *UIManager::current->Self().Find("second")->OwnRectangle();
    const DTranslation* copy = TranslationData::tooltip().Item("tip_homeProfileButton");
    Rectangle& panel = *tooltip.Self().Find("tip/bkg/safeArea/panel")->OwnRectangle();

    tooltip.Open(copy, second);
    Loop::RunFor(0.1);
    Click(*tooltip.Self().Find("tip")); // it still slides
    Loop::RunFor(1);
    EXPECT_TRUE(tooltip.isOpen());
    EXPECT_NEAR(panel.Pixels().high.x, second.Pixels().low.x - 75, 1); // more room on the left
    EXPECT_EQ(second.Self().Parent(), &UIManager::current->Self());
    Click(*tooltip.Self().Find("tip"));
    Loop::RunFor(1);
    EXPECT_FALSE(tooltip.isOpen());

    bool isTold = false;
    tooltip.Open(copy, first, 0, OverlayTooltip::eEdge::bottom);
    tooltip.SetTooltipClosedCallback([&] { isTold = true; }, false);
    Loop::RunFor(1);
    // Pixels count upwards, so the panel's high edge lies 75 below the low edge of its element.
    EXPECT_NEAR(panel.Pixels().high.y, first.Pixels().low.y - 75, 1);
    // Escape closes the bubble without calling the closed callback and without leaving the screen.
    Tap(KeyCode::Escape);
    EXPECT_FALSE(tooltip.Self().Find("tip")->Get<Button>()->IsInteractable()) << "arrows would find it on its way out";
    Loop::RunFor(1);
    EXPECT_FALSE(tooltip.isOpen());
    EXPECT_FALSE(isTold);
    EXPECT_EQ(Now(), eState::game);

    tooltip.Open(copy, first, 0.5);
    Loop::RunFor(0.2);
    tooltip.Close();
    Loop::RunFor(2);
    EXPECT_FALSE(tooltip.isOpen()); // closed during its delay, it stays so
}

TEST_F(OverlayTest, TheLastTitleIsShownAndGoes)
{
    OverlayTitle& title = *Overlay().Title();
    title.Open(UICopy::Row("Ui_settings_title"));
    Loop::RunFor(0.1);
    title.Open(UICopy::Row("ui_news_title"));
    Loop::RunFor(0.2);
    // A title waits before it appears: 0.2 seconds after the second Open there is nothing yet, and
    // a second later the second text is there. After two more seconds it has gone.
    EXPECT_FALSE(title.Self().IsActive());
    Loop::RunFor(1);
    EXPECT_EQ(Shown("title/txt"), TranslationData::copy().Text("ui_news_title"));
    Loop::RunFor(2);
    EXPECT_FALSE(title.Self().IsActive());
    // With true in front, the title has no end of its own: it is still there after 10 seconds,
    // until a change of screen closes it.
    title.Open(true, UICopy::Row("ui_news_title"));
    Loop::RunFor(10);
    EXPECT_TRUE(title.Self().IsActive());
    GoTo(eState::news); // every screen takes it away
    EXPECT_FALSE(title.isOpen());
}

TEST_F(OverlayTest, TextsFollowTheirKeyAndTheLanguage)
{
    auto& label = Build("<Canvas><Label name='it' copy='UI_HOME_BTNSINGLEPLAYER'/></Canvas>");
    TranslationComponent& text = *label.Find("it")->Get<TranslationComponent>();
    auto shown = [&] { return text.RichText()->Text(); };
    EXPECT_EQ(shown(), "Single Player"); // keys match in any letter case
    currentLanguage = eLanguage::ru;
    // A change of language reaches the text through Check.
    text.Check();
    EXPECT_EQ(shown(), "Одиночная игра");
    currentLanguage = eLanguage::en;
    text.SetID("ui_game_attack_attackLimitTroops");
    text.SetParam(1, "8");
    // A parameter that isn't set yet leaves a gap, so the text starts with the space before "of".
    EXPECT_EQ(shown(), " of 8 troops");
    text.SetParam(0, "3");
    EXPECT_EQ(shown(), "3 of 8 troops");
    text.SetID("server_code_subject"); // of the other table
    EXPECT_EQ(shown(), "Your code for ZORV");
    text.ForceText("Ana");
    text.Check();
    EXPECT_EQ(shown(), "Ana");
    // An unknown key leaves the text as it was and reports the line below.
    text.SetID("nothing");
    EXPECT_EQ(shown(), "Ana");
    expectedLines = {"Unable to find copy of ID: nothing"};
}

TEST_F(OverlayTest, LinksLeadToTheirPageInEveryLanguage)
{
    currentLanguage = eLanguage::de;
    EXPECT_EQ(WebLink::AddressOf("Nutzungsbedingungen"), Config::GetTermsOfUseURL());
    EXPECT_EQ(WebLink::AddressOf("Datenschutzerklärung"), Config::GetPrivacyPolicyURL());
    EXPECT_EQ(WebLink::AddressOf("privacy policy"), Config::GetPrivacyPolicyURL());
    EXPECT_EQ(WebLink::AddressOf("Support von Qel Studio"), Config::qelSupportUrl());
    // The checks above don't return on failure, so the language is set back even when one of them
    // fails.
    currentLanguage = eLanguage::en;
}

TEST_F(OverlayTest, PagesOpenAfterAQuestion)
{
    // The process number keeps test runs at the same time from sharing a file.
    const std::string services = testing::TempDir() + "pages" + std::to_string(getpid()) + ".json";
    // The temporary stream is closed at the end of this statement, so the file is complete when it
    // is read.
    std::ofstream(services) << R"({"qelSupportUrl": "https://zorv.example/support"})";
    Config::ReadServices(services);
    std::filesystem::remove(services);
    struct {
        const char *link, *question;
    } const cases[] = {
        {"Qel Studio support", "ui_popup_tarvexLink"},
        {" www.example.com/a ", "ui_popup_externalLink"},
        {"поддержка Qel Studio", "ui_popup_tarvexLink"},
    };
    for (const auto& [link, question] : cases) {
        WebLink::OpenUrl(link, Note(link));
        EXPECT_EQ(Popup().CopyID(), question) << link;
        Loop::RunFor(1);
        Click(*Popup().Self().Find("buttons/btnCancel"));
        EXPECT_EQ(answers.back(), link + std::string(" 1"));
        Loop::RunFor(1);
    }
    const std::string store = "market://details?id=example.zorv";
    expectedLines = {"This is no web address: file:///etc/passwd", "This is no web address: " + store};
    for (const std::string& address : {std::string("file:///etc/passwd"), store}) {
        WebLink::OpenUrl(address, Note("no page"));
        EXPECT_FALSE(Popup().isOpen());
    }
    WebLink::OpenUrl(store, WebLink::LinkType::TarvexAppStore, Note("store")); // the game itself may lead there
    EXPECT_EQ(Popup().CopyID(), "ui_popup_tarvexApp");
    Loop::RunFor(1);
    Click(*Popup().Self().Find("buttons/btnCancel"));
    Loop::RunFor(1);

    const std::string text = "Ask <style=Link>our support</style> or <style=Link>www.example.com</style>";
    // The support page is known from the file read above, so both links stay. Config::Init drops
    // it, and then that link's markup goes while its words remain.
    EXPECT_EQ(WebLink::WithoutDeadLinks(text), text);
    Config::Init();
    EXPECT_EQ(WebLink::WithoutDeadLinks(text), "Ask our support or <style=Link>www.example.com</style>");
    WebLink::OpenUrl("our support", Note("nobody"));
    EXPECT_FALSE(Popup().isOpen());
}
