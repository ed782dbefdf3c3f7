#pragma once

#include "platform/ui/components/RefreshHeader.h"

// The application's look of a pull-down header: a book that grows with the pull and then turns its pages.
void showTurningBook(RefreshHeader& header);
void showWhiteTurningBook(RefreshHeader& header); // on white
