#pragma once

class UIScrollView;

// Keeps a content clear of the bars that lie over its scroll view. What a header, a footer or the page has
// added to its insets stays.
void makeRoomForBars(UIScrollView& scrollView, double top, double bottom);
