#pragma once

namespace engine {

/// For a program's first line: one heap for all threads, in large pages, that is not given back piece by piece.
/// Much of a layout's time is else the system's, which hands out and clears memory by 4 kilobytes.
void useLargeHeapPages();

}
