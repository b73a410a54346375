/*
 * Keeps track of the tutorial steps seen in a match, as marks on the shared rows, and turns them
 * into text and back.
 */
#include "data/DTutorial.h"
#include "core/values/StringUtil.h"
#include "data/GameData.h"

void DTutorial::ResetAllTutorials()
{
    for (const DTutorial* step : GameData::tutorial()) step->_hasBeenSeen = false;
}

std::string DTutorial::AllSeen()
{
    std::string seen;
    for (const DTutorial* step : GameData::tutorial())
        if (step->_hasBeenSeen) seen.append(step->id).append(" ");
    return seen;
}

void DTutorial::SetAllSeen(std::string_view steps)
{
    // Only adds marks: steps seen already stay seen, and ids without a row are skipped.
    for (std::string_view id : StringUtil::SplitAt(steps, " "))
        if (const DTutorial* step = GameData::tutorial().Item(id)) step->SetSeen();
}

void DTutorial::Forget(std::string_view begin)
{
    for (const DTutorial* step : GameData::tutorial())
        if (step->id.starts_with(begin)) step->_hasBeenSeen = false;
}
