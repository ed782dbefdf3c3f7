#include "app/BookBar/Books/BarBookController.h"

#include "app/Common/BuryPoint.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BarBookController)

void BarBookController::buildData() {
    business = bookBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 136;
}

void BarBookController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    constexpr int shownInBar = 3;
    BuryPoint::modelWrap().setShowType(shownInBar);
    BuryPoint::modelWrap().showTypeID = barID;
    loadData({});
}

void BarBookController::loadData(const QVariant&) { showLoading(bookBusiness->loadBarBookWithabarId(barID)); }

QString BarBookController::promptValueOnPromptType(int code, PromptPart part) {
    if (code != emptyResult) return {};
    return QStringList{"blank_shuba", "没有与吧相关的书籍"}.value(part);
}

void BarBookController::handleBarBookCellEvent(BarBookCell* cell, const NSIndexPath&, int, UIView*) {
    const auto book = refIn<BarBookModel>(cell->model());
    ZQRoute::route().pushViewWithURL(
        "sb://BookStore/BookDetailController",
        {{"saleOrProductID", isPaperBook(*book) ? book->productId : book->saleId},
         {"mediaID", isPaperBook(*book) ? book->productId : book->mediaId},
         {"bookType", book->bookType.toInt()},
         {"orderSource", "bar"}});
}

#include "moc_BarBookController.cpp"
