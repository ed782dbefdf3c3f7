#pragma once

// Whether the finger has just tapped the same place for the second time. Where one tap begins what the next
// would stop, a double click means only the first.
inline bool isSecondOfDoubleTap = false;
