#pragma once

#include "platform/ui/UIView.h"

// Where content of this size lies in an area, by a view's content mode. It may reach beyond the area.
QRectF contentPlace(const QSizeF& content, const QRectF& area, UIView::ContentMode mode);
