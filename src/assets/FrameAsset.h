/*
 * Ties a masked picture to its DFrame, which it points to but doesn't own.
 */
#pragma once
#include "assets/MaskedPicture.h"

class DFrame;

// The border around an avatar.
class FrameAsset : public MaskedPicture {
public:
    void Initialize(const DFrame* frame) { _data = frame; }
    const DFrame* Data() const { return _data; }

private:
    const DFrame* _data = nullptr;
};
