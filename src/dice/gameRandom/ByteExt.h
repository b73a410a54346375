#pragma once
#include "dice/util/BitwiseUtil.h"

namespace Rizezed::Extensions {

using ByteExt = Qel::Dice::Utility::BitwiseUtil;

} // namespace Rizezed::Extensions
