#pragma once

#include <QtGlobal>

class NSLayoutConstraint;
class UIButton;

// A count beside the button's picture, as in the last line of a post. The button becomes as wide as the count
// and besideTitle.
void showCount(UIButton& button, NSLayoutConstraint& width, qint64 count, double besideTitle);
