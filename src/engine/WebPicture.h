#pragma once
#include "engine/Picture.h"
#include <functional>

// Fetches a PNG or JPEG picture from a web server and decodes it in the background. It is empty when there is none.
void LoadWebPicture(const std::string& address, std::function<void(Picture)> then);
