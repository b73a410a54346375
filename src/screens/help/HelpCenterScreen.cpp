/*
 * Shows one page of help at a time and sends the remaining entries to the browser. Init binds the
 * entries; Enter hides those without a target and opens the page that OpenScreenAtPage has stored,
 * or else the menu. OpenPage does the change of page: it switches the layout objects, sets the
 * title, has LoadPageContent fill in the text and moves the focus on tvOS. Where the visit began
 * decides whether Back returns to the menu or leaves the screen.
 */
#include "screens/help/HelpCenterScreen.h"
#include "backend/Zorv.h"
#include "backend/ZorvSupport.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Label.h"
#include "engine/controls/ScrollView.h"
#include "screens/help/HoverHelpCenterSelect.h"
#include "ui/elements/TitledText.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/LinkSelector.h"
#include "ui/widgets/WebLink.h"

namespace {
using enum HelpCenterScreen::HelpCenterPages;
constexpr HelpCenterScreen::HelpCenterPages inside[] = {Main, Support, HowToPlay, GameRules}; // the others are outside

// Builds the path of a button from the enum name, so HowToPlay gives "Main/books/HowToPlay" and
// Support "Main/more/Support". The names of the enum and of the layout objects have to agree.
std::string EntryOf(HelpCenterScreen::HelpCenterPages page)
{
    const bool isBook = page == HowToPlay || page == GameRules;
    return (isBook ? "Main/books/" : "Main/more/") + EnumUtil::ToString(page);
}
} // namespace

void HelpCenterScreen::Init()
{
    BaseScreen::Init();
    BindEntries();
    LinkSelector* links = Get<LinkSelector>("Support/scroller/container/txt");
    links->autoGoto = true;
    links->OnLinkConfirmed.Add(*this, [this] { OnSupportConfirmed(); });
}

void HelpCenterScreen::BindEntries()
{
    const auto bind = [this](const std::string& path, std::function<void()> call) {
        Get<HoverButton>(path)->Clicked.Add(*this, std::move(call));
    };
    const auto openOutside = [](const std::string& address) {
        WebLink::OpenUrl(address, WebLink::LinkType::ExternalTarvex);
    };
    bind(EntryOf(HowToPlay), [this] { OpenBook(HowToPlay, ::Config::GetHowToPlayURL()); });
    bind(EntryOf(GameRules), [this] { OpenBook(GameRules, ::Config::GetRulesURL()); });
    bind(EntryOf(Support), [this] { OpenPage(Support); });
    bind(EntryOf(FAQs), [openOutside] { openOutside(::Config::GetFAQURL()); });
    bind(EntryOf(Terms), [openOutside] { openOutside(::Config::GetTermsOfUseURL()); });
    // Privacy has no value in the enum, hence the written-out path.
    bind("Main/more/Privacy", [] { WebLink::OpenPrivacyPolicy(); });
}

// What leads nowhere isn't there.
void HelpCenterScreen::ShowEntries() const
{
    Get(EntryOf(Support))->SetActive(Zorv::IsAdult() && !::Config::qelSupportUrl().empty());
    Get(EntryOf(FAQs))->SetActive(!::Config::GetFAQURL().empty());
    Get(EntryOf(Terms))->SetActive(!::Config::GetTermsOfUseURL().empty());
}

// Stores the page before the change of screen, because Enter reads it. The page should be one of
// `inside`, as OpenPage has nothing to show for the others.
void HelpCenterScreen::OpenScreenAtPage(HelpCenterPages page)
{
    _openScreenAtPage = page;
    UIManager::Goto(eState::helpCenter);
}

void HelpCenterScreen::Enter()
{
    BaseScreen::Enter();
    SetBackButtonVisibility(true);
    SetNextButtonVisibility(false);
    ShowEntries();
    // Forgets the page of the last visit, which OpenPage would otherwise take for the one being
    // left.
    _currentPage = Main;
    OpenPage(_openScreenAtPage);
    hoverManager->SetFocus(static_cast<Selectable*>(UIManager::overlay()->BtnBack()));
}

// A configured address wins over the text that comes with the program; with an empty one the book
// opens here.
void HelpCenterScreen::OpenBook(HelpCenterPages page, const std::string& address)
{
    address.empty() ? OpenPage(page) : WebLink::OpenUrl(address, WebLink::LinkType::ExternalTarvex);
}

void HelpCenterScreen::OpenPage(HelpCenterPages page)
{
    // The new page must be stored before ShowTitle, which reads _currentPage. The old one is kept
    // to find its entry in the menu again.
    const HelpCenterPages before = std::exchange(_currentPage, page);
    for (HelpCenterPages one : inside) Get(EnumUtil::ToString(one))->SetActive(one == page);
    ShowTitle();
    if (page != Main) LoadPageContent(page);
    if (!Platform::isTvOS()) return;
    Selectable* next = UIManager::overlay()->BtnBack();
    // Not each page need have a marker; without one the focus goes to the back button.
    if (page != Main && Has<HoverHelpCenterSelect>(EnumUtil::ToString(page) + "/scroller/container/NavSelector")) {
        auto* marker = Get<HoverHelpCenterSelect>(EnumUtil::ToString(page) + "/scroller/container/NavSelector");
        marker->ResetPosition();
        next = marker;
    }
    // Back in the menu, the focus returns to the entry the reader came from, such as
    // "Main/more/Support" after Support.
    if (page == Main && before != Main) next = Get<HoverButton>(EntryOf(before));
    hoverManager->SetFocus(next);
}

void HelpCenterScreen::ShowTitle() const
{
    OverlayTitle& title = *UIManager::overlay()->Title();
    if (_currentPage == HowToPlay || _currentPage == GameRules)
        title.Open(true, UICopy::Row(_currentPage == HowToPlay ? "ui_help_menu_howToPlay" : "ui_help_menu_gameRules"));
    else if (_currentPage == Main)
        title.Open(UICopy::Row("Ui_settings_btnHelp"));
    else
        title.Close();
}

// Support gets its address filled into the text. Whatever is neither Support nor HowToPlay gets
// the game rules, so Main must not come here.
std::string HelpCenterScreen::TextOf(HelpCenterPages page)
{
    if (page == Support) return TranslationData::help().ui_help_contact()->Vars(::Config::qelSupportUrl());
    const auto& texts = TranslationData::extra();
    return std::string((page == HowToPlay ? texts.help_howToPlay() : texts.help_gameRules())->copy());
}

// Each part of the text has a paragraph or a chapter of its own: those of the layout first, then copies.
void HelpCenterScreen::LoadPageContent(HelpCenterPages page)
{
    constexpr std::string_view split = "<split>";
    // Has to come before the children are gathered, or old copies would count as places of the
    // layout.
    UnloadPageContent();
    Object& container = *Get(EnumUtil::ToString(page) + "/scroller/container");
    std::vector<Object*> places;
    // The marker for TVs lies in the same container and must not receive text.
    for (int i = 0; i < container.ChildCount(); ++i)
        if (!container.Child(i).Get<HoverHelpCenterSelect>()) places.push_back(&container.Child(i));
    const std::string text = TextOf(page);
    std::size_t number = 0;
    // Cuts the text at the separators. "a<split>b" gives "a", then begin moves from 0 to 8 and
    // gives "b"; finding no further separator sets begin to npos and ends the loop. An empty text
    // still makes one pass with an empty part.
    for (std::size_t begin = 0; begin != text.npos; ++number) {
        const std::size_t end = text.find(split, begin);
        // In the last part end is npos; the count is then larger than what is left, and substr
        // stops at the end of the text.
        const std::string part = text.substr(begin, end - begin);
        begin = end == text.npos ? end : end + split.size();
        // Copies the first place once those of the layout are used up, so the layout must have at
        // least one. The copy is kept in _pageContent for UnloadPageContent to destroy.
        if (number == places.size())
            places.push_back(_pageContent.emplace_back(places.front()->Clone(&container)).Get());
        Object& place = *places[number];
        // A place without a title is itself the label of a plain paragraph; the others are
        // chapters with title, text and number.
        if (!Has<Label>(place, "title")) {
            place.Get<Label>()->SetText(part);
            continue;
        }
        const auto [title, body] = TitledText(part);
        Get<Label>(place, "title")->SetText(title);
        Get<Label>(place, "txt")->SetText(body);
        // Counts the parts from 1, paragraphs included.
        Get<Label>(place, "number")->SetText(std::to_string(number + 1));
    }
    ScrollView* scroller = Get<ScrollView>(EnumUtil::ToString(page) + "/scroller");
    scroller->Stop();
    scroller->Content()->SetAnchoredPosition({0, 0});
}

// Destroys the copies alone; the places of the layout stay for the next text.
void HelpCenterScreen::UnloadPageContent()
{
    for (const auto& copy : _pageContent)
        if (copy) copy->Destroy();
    _pageContent.clear();
}

void HelpCenterScreen::OnBackKeyPressed()
{
    GameData::audio().sfx_UiBackButton()->Play();
    OnBackButtonPressed();
}

void HelpCenterScreen::OnBackButtonPressed()
{
    // A visit that began at a page, say GameRules, ends with Back. One that began at the menu goes
    // from Support to Main first, and the next Back leaves.
    if (_openScreenAtPage != Main || _currentPage == Main) return BaseScreen::OnBackButtonPressed();
    OpenPage(Main);
}

void HelpCenterScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    // The wish holds for one visit; the next plain visit begins at the menu.
    _openScreenAtPage = Main;
}

// Who writes to the makers also tells them how the program runs here.
void HelpCenterScreen::OnSupportConfirmed()
{
    Zorv::Support().SendSupportCall("Help Center",
                                    [this](const DServerApi&, int error) { OnSendSupportMessage(error); });
}

void HelpCenterScreen::OnSendSupportMessage(int error)
{
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    if (error == SUCCESS)
        popup.Open(OverlayPopup::Type::Info, UICopy::Row("ui_settings_reportBugSuccess"));
    else
        popup.Open(OverlayPopup::Type::Error,
                   UICopy::Row(error == CALL_SUPPORT_TOO_MUCH_INFORMATION
                                   ? "ui_settings_reportBugError_sendCountExceeded"
                                   : "ui_settings_reportBugError"),
                   {std::to_string(error)});
    // Too many calls still brings up the error popup but counts as done, since trying again is no
    // use. After other errors the player stays on this screen.
    const bool isDone = error == SUCCESS || error == CALL_SUPPORT_TOO_MUCH_INFORMATION;
    if (isDone && IsCurrentState()) UIManager::Goto(eState::home); // who has gone on by then stays there
}
