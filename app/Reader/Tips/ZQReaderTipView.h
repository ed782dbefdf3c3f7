#pragma once

#include "app/ZQ50UI/Widgets/ZQHelperView.h"

// Shows over the first page ever what a tap does where.
class ZQReaderTipView : public ZQHelperView {
    Q_OBJECT
public:
    ZQReaderTipView();

    Q_SLOT void closeButtonClicked() { dismiss(); }
};
