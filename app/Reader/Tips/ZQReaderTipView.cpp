/*
 * Loads the tip's layout from its xib, with the base class's dismissAnimated switched off.
 */
#include "app/Reader/Tips/ZQReaderTipView.h"

#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQReaderTipView)

ZQReaderTipView::ZQReaderTipView() {
    dismissAnimated = false;
    loadView(this);
}

#include "moc_ZQReaderTipView.cpp"
