/*
 * Looks frames up by id; an unknown one gives null unless hasDefault is set.
 */
#include "data/DFrame.h"
#include "data/GameData.h"

const DFrame* DFrame::GetFrame(std::string_view id, bool hasDefault)
{
    const DFrame* frame = GameData::frame().Item(id);
    return frame || !hasDefault ? frame : GameData::frame().frame_classic();
}
