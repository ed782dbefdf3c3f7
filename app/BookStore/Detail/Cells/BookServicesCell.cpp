/*
 * Lists the promises that hold for a paper book in a fixed set of icon views, packed without gaps.
 */
#include "app/BookStore/Detail/Cells/BookServicesCell.h"

#include "app/ZQ50API/Book/BookRecords.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(BookServicesCell)

void BookServicesCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto book = refIn<PaperBookModel>(model);
    if (!book) return;
    // A screen 320 wide gets spacing 8 and the shorter bell text; one of 375 already counts as
    // wide.
    const bool isNarrow = UIScreen::mainScreen().bounds().width() < 375;
    for (const auto& spacing : spacingConstraints)
        spacing->setConstant(isNarrow ? 8 : 20);
    for (const auto& view : serviceViews)
        view->setHidden(true);

    // Each add takes the next view: if only the second and third promises hold, they fill views 0
    // and 1. Up to four can hold, so serviceViews needs at least four entries.
    auto free = serviceViews.begin();
    const auto add = [&](const char* icon, const QString& text, const QColor& color = {}) {
        IconTextView& view = **free++;
        view.setIcon(UIImage::imageNamed(icon));
        view.setText(text);
        view.setTextColor(color);
        view.setHidden(false);
    };
    if (book->supportSevenDays) add("dp_week", "7天退货");
    if (book->isSupportCod) add("dp_money", "货到付款");
    if (book->isAuthorized) add("dp_real", "正品保障");
    if (book->giveBellStatus == 0) add("dp_song", isNarrow ? "送铃铛" : "壕送铃铛", QColor(255, 77, 77));
}

#include "moc_BookServicesCell.cpp"
