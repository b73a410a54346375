/*
 * Shows the child at _page alone and fills the panel with its settings; choosing another page runs
 * Refresh again.
 */
#include "app/devtools/lab/LabPage.h"
#include "engine/canvas/Layout.h"

using namespace Lab;

void Pages::Refresh()
{
    // Made once, and beside this object: below it, the panel would count as a page.
    if (!_panel) _panel = Layout::Build("development/panel", Self().Parent()).Get<LabPanel>();
    _panel->Clear();
    std::vector<std::string> names;
    for (int i = 0; i < Self().ChildCount(); ++i) {
        names.push_back(Self().Child(i).Name());
        Self().Child(i).SetActive(i == _page);
    }
    _panel->AddChoice("Page", std::move(names), _page, [this](int chosen) {
        _page = chosen;
        Refresh();
    });
    Self().Child(_page).Get<Page>()->ShowPanel(*_panel);
}
