#pragma once

// Before an account signs out: sends its reading time. What doesn't arrive waits for this account, off the
// shelf, for the next ZQShelfInterface::uploadReadDuration.
void settleReadDuration();
