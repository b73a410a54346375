#pragma once

void RegisterGameAnnouncementComponents(); // once, before the match screen is built
