#pragma once
#include "core/values/EnumUtil.h"
#include "ui/screens/BaseScreen.h"

class DServerApi;

// The menu of help: two books to read here, the contact to the makers, and pages on the web where there are any.
class HelpCenterScreen final : public BaseScreen {
public:
    enum class HelpCenterPages { Main = 0, FAQs = 1, Terms = 2, Support = 3, HowToPlay = 4, GameRules = 5 };

    HelpCenterScreen() : BaseScreen(eState::helpCenter, false) {}

    void OpenScreenAtPage(HelpCenterPages page);

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnBackKeyPressed() override;
    void OnBackButtonPressed() override;

private:
    using enum HelpCenterPages;
    void BindEntries();
    void ShowEntries() const;
    void OpenBook(HelpCenterPages page, const std::string& address);
    void OpenPage(HelpCenterPages page);
    void ShowTitle() const;
    void LoadPageContent(HelpCenterPages page);
    void UnloadPageContent();
    static std::string TextOf(HelpCenterPages page);
    void OnSupportConfirmed();
    void OnSendSupportMessage(int error);

    std::vector<Ref<Object>> _pageContent; // copies made for the parts of a text
    HelpCenterPages _currentPage = Main, _openScreenAtPage = Main;
};

template <> inline constexpr auto EnumNames<HelpCenterScreen::HelpCenterPages> =
    NamesInOrder<HelpCenterScreen::HelpCenterPages>({"Main", "FAQs", "Terms", "Support", "HowToPlay", "GameRules"});
