#pragma once

// Makes the boards loadable and the elements over them known to layouts. Comes once, at start-up.
void RegisterMapComponents();
