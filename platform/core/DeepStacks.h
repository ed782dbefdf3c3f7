#pragma once

// For a program's first line: gives this thread and all that begin later, those of libraries too, room for
// what lies in each other thousands of times, as the letters of a hostile font do.
void useDeepStacks();

// For a program that this one starts, between fork and exec: its stacks are as usual again.
void useUsualStacks();
