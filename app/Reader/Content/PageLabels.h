#pragma once

#include "app/Reader/Content/BookPages.h"
#include "app/Reader/Pages/ZQPageView.h"

// What a page says above and below its text.
namespace PageLabels {
void setChapterName(ZQPageView& view, const BookPages& pages);
void setPageNumber(ZQPageView& view, int pagesOfBook);
void hideWhatThePageCovers(ZQPageView& view);
}
