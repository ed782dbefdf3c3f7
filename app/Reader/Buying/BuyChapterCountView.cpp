/*
 * Lays out one button for each batch size in two columns and reports the size that is tapped. The
 * first button is marked from the start, but that is only a frame: btnActionBlock runs on a tap
 * alone. Setting a new list throws the old buttons away.
 */
#include "app/Reader/Buying/BuyChapterCountView.h"

#include "app/Reader/Buying/BookOrderPopView.h"
#include "app/ZQFramework/Category/UIColorZQ.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BuyChapterCountView)

namespace {
Ref<UIButton> batchButton(int chapterCount) {
    const auto button = make<UIButton>();
    button->setTitle(QString("后%1章").arg(chapterCount));
    button->setTitleColor(UIColor::zqBlackColor());
    button->setFont(UIFont::systemFontOfSize(14));
    button->setBackgroundColor(UIColor::zqWhitePressColor(), UIControl::Highlighted);
    button->setCornerRadius(2);
    button->setBorderWidth(1);
    return button;
}
}

BuyChapterCountView::BuyChapterCountView() : ZQXibView(QRectF(0, 0, BookOrderPopView::cardWidth, 200)) {
    loadView();
}

void BuyChapterCountView::setCurrentChapterNo(int number) {
    // Outlines count from 0 and readers from 1, so number 0 reads 第1章.
    const QString chapter = QString("第%1章").arg(number + 1);
    NSAttributedString title(QString("您将从%1开始购买，请选择批量购买的章节数").arg(chapter));
    title.addAttributes({{NSForegroundColorAttributeName, UIColor::zqRedColor()},
                         {NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(15))}},
                        {title.string().indexOf(chapter), chapter.size()});
    titleLabel->setAttributedText(title);
}

void BuyChapterCountView::setChapterCountList(const QVariantList& counts) {
    chapterCountContainerView->removeAllSubviews();
    chapterBtns.clear();
    // Three gaps of 10, at both sides and between the columns, come off the width: 290 leaves 130
    // for each button.
    const double buttonWidth = (width() - 30) / 2;
    for (int i = 0; i < counts.size(); ++i) {
        const int count = counts[i].toInt();
        // chapterBtns owns the button, so the bare pointer captured below lives as long as the
        // button is in the list.
        UIButton* button = chapterBtns.emplace_back(batchButton(count)).get();
        // The remainder gives the column and the whole division the row: with a width of 130,
        // button 3 lies at x 150 and y 60.
        button->setFrame({10 + i % 2 * (buttonWidth + 10), 10.0 + i / 2 * 50, buttonWidth, 40});
        const auto choose = [this, button, count] {
            markChosen(button);
            if (btnActionBlock) btnActionBlock(count);
        };
        button->addTarget(this, choose, UIControl::TouchUpInside);
        chapterCountContainerView->addSubview(button);
    }
    // With an empty list value(0) is null, and nothing gets marked.
    markChosen(chapterBtns.value(0).get());
    // Rounds up to full rows: five sizes take three rows and a height of 160. An empty list keeps
    // the room of one row, 60.
    chapterCountContainerViewHCons->setConstant(10 + 50 * std::max(1, int(counts.size() + 1) / 2));
}

void BuyChapterCountView::markChosen(const UIButton* chosen) {
    for (const Ref<UIButton>& button : std::as_const(chapterBtns))
        button->setBorderColor(button.get() == chosen ? QColor(255, 78, 78) : QColor(221, 221, 221));
}

#include "moc_BuyChapterCountView.cpp"
