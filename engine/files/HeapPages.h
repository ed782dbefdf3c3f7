#pragma once

namespace engine {

/// For a program's first line: its heap grows in large pages and isn't given back piece by piece. Much of the
/// time for a start or a layout is else the system's, which hands out and clears memory by 4 kilobytes.
void useLargeHeapPages();

/// What the program no longer uses of such a heap goes back to the system, if it is much: that takes its
/// time, and so does to get it again, for the next book or picture.
void returnFreeMemory();

}
