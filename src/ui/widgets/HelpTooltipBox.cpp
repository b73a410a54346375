/*
 * A press looks up the copy id in the table of bubble texts and shows the bubble at this element,
 * with the width, offset and directions from the layout. An unknown id shows nothing and is
 * logged.
 */
#include "ui/widgets/HelpTooltipBox.h"
#include "data/TranslationData.h"
#include "engine/base/Log.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/focus/HoverButton.h"
#include "ui/widgets/TooltipBoxManager.h"

void HelpTooltipBox::Created()
{
    // Without a button named in the layout, this element must carry one, as it is used right away.
    if (!_button) _button = Self().Get<HoverButton>();
    _clicked = _button->Clicked.Add([this] { OnButtonClick(); });
}

void HelpTooltipBox::OnButtonClick()
{
    // Looked up at each press, so SetCopy counts from the next one.
    const DTranslation* text = TranslationData::tooltipBox().Item(_copyID);
    if (text)
        TooltipBoxManager::Show(text->copy(), _width, _direction, _expandDirection, Self().Position(), Place(),
                                _offset);
    else
        Log::Error("[HelpTooltipBox] Copy ID not found in TooltipBox translations", &Self());
}

void HelpTooltipBox::Read(const LayoutNode& settings)
{
    using enum TooltipBox::Direction;
    auto directions = {std::pair<std::string_view, TooltipBox::Direction>{"up", Up},
                       {"down", Down},
                       {"left", Left},
                       {"right", Right},
                       {"center", Center}};
    settings.Read("direction", _direction, directions);
    settings.Read("expands", _expandDirection, directions);
    settings.Read("bubble-width", _width);
    settings.Read("offset", _offset);
    settings.Read("tip", _copyID);
    settings.Link("button", _button);
}
