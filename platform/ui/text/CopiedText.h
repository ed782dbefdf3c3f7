#pragma once

// What was copied here goes with the program, unless the desktop's clipboard manager takes it over. Before
// the end.
void handCopiedToDesktop();
