#pragma once

#include "platform/ui/UIGeometry.h"

#include <QString>

// Insets as layouts of lists write them: "15" or "left,right". Only the left and the right one count there;
// the top takes the left one's value.
UIEdgeInsets insetsValue(const QString& text);
