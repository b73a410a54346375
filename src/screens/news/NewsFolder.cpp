/*
 * Names the four news components for the layouts that use them, and hands that registration over
 * together with the news screen's layout and the message's.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/news/NewsItem.h"
#include "screens/news/NewsScreen.h"
#include "screens/news/OpenHyperlinks.h"
#include "screens/news/OverlayDirectMessage.h"

static void RegisterClasses()
{
    Layout::Register<NewsScreen>("NewsScreen");
    Layout::Register<NewsItem>("NewsItem");
    Layout::Register<OpenHyperlinks>("OpenHyperlinks");
    Layout::Register<OverlayDirectMessage>("OverlayDirectMessage");
}

ScreenFolder ScreenFolders::News()
{
    // RegisterClasses is handed over, not called: it runs when the receiver calls it.
    return {RegisterClasses, {"news/news"}, {"news/message"}};
}
