#include "screens/game/devtools/GameDebugStats.h"
#include "engine/base/NumberText.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/text/Literal.h"

void GameDebugStats::UpdateStats(const AIDebuggerStats& data)
{
    Object &rows = *Get("rows"), &pattern = *Get("row");
    rows.DestroyChildren();
    for (int index = 0; const AIDebuggerStatsItem& item : data.Properties()) {
        Object& row = pattern.Clone(&rows);
        row.SetActive(true);
        const std::string name = Literal(item.property);
        Label& property = *Get<Label>(row, "property");
        property.SetText(item.isHeader ? "<b>" + name + "</b>" : name + ": " + NumberText::Write(item.value));
        property.Place().SetPreferred({item.isHeader ? 348 : 294, -1});
        const float gray = item.isHeader ? 0 : index % 2 ? 45 / 255.0f : 25 / 255.0f;
        row.Get<Shape>()->SetColor({gray, gray, gray, 1});
        if (item.isNegative) property.SetColor({230 / 255.0f, 0, 0, 1});
        Label& persona = *Get<Label>(row, "persona");
        persona.Self().SetActive(!item.isHeader);
        persona.SetText(item.personaValue >= 0 ? NumberText::Write(item.personaValue) : "-");
        ++index;
    }
}
