#pragma once

#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// Tells when something that the list shows has been deleted, on whichever page, with the index of its row.
void onDeletion(ZQ50TableViewProxy& list, const std::function<void(int row)>& act);
// Takes those rows out of a page's list. When none is left it loads again: there may be more, or nothing to
// say so.
void dropDeleted(ZQTableContentWithProxyViewController& page);
