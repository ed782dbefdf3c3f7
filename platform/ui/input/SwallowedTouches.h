#pragma once

class UIView;

// For what covers a page and is on its way out: until it is removed, no touch on it reaches anybody. So the
// second click of a double click doesn't get to the page below.
void setSwallowsTouches(UIView& view, bool swallows);
bool isSwallowingTouches(const UIView& view);
