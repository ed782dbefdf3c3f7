#include "app/Reader/Search/ZQSearchResultControlPannel.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQSearchResultControlPannel)

ZQSearchResultControlPannel::ZQSearchResultControlPannel() : ZQXibView(QRectF(0, 0, 185, 50)) {
    loadView();
    setAutoresizingMask(FlexibleLeftMargin | FlexibleRightMargin | FlexibleTopMargin);
}

#include "moc_ZQSearchResultControlPannel.cpp"
