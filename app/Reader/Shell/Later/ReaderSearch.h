#pragma once

#include "app/Reader/Shell/Later/LaterButton.h"

class ZQPageView;

// Searching the open book comes later; until then there are no results.
class ReaderSearch {
public:
    void searchBtnClicked() { laterButtonClicked("搜索"); }
    void showResultsOnPage(ZQPageView*) {}
    bool closeSearchResultControlPannel() { return false; } // whether it was on the screen
};
