/*
 * Fills a row with a mark and works out beforehand how high that row must be. Both treat a note as
 * absent by the same test, so the note box shows just where the height has room for it.
 */
#include "app/Reader/Marks/ZQBookmarkCell.h"

#include "app/Common/ZQGlobal.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBookmarkCell)

double ZQBookmarkCell::cellHeight(const QString& noteText, double width) {
    // At a width of 320 the note is measured 270 wide; if it is then 30 high, the row gets 80 + 35
    // + 30 = 145.
    constexpr double plainHeight = 80, aroundNote = 20 + 15, besideNote = 20 + 2 * 15;
    if (textOrEmpty(noteText).isEmpty()) return plainHeight;
    const auto label = make<UILabel>();
    label->setFont(UIFont::systemFontOfSize(12));
    label->setNumberOfLines(0);
    label->setText(noteText);
    return plainHeight + aroundNote + label->sizeThatFits({width - besideNote, 0}).height();
}

void ZQBookmarkCell::configCellWithBookmark(const ZQBookMark& mark, bool nightMode) {
    colorDot->setHidden(mark.type == ZQBookMark::Bookmark);
    colorDot->setBackgroundColor(mark.noteColor());
    timeLabel->setText(mark.addTimeStr());
    pageLabel->setText(mark.pageNum > 0 ? QString::number(mark.pageNum) : QString());
    // simplified() turns line breaks and runs of spaces into single spaces.
    contentLabel->setText((ZQGlobal::isBig5EncodingEnabled() ? mark.big5Text() : mark.text).simplified());
    contentLabel->setTextColor(nightMode ? QColor(Qt::white) : QColor(50, 50, 50));
    noteLabel->setText(textOrEmpty(mark.noteText));
    // Reads the label, so its text must be set first.
    noteBox->setHidden(noteLabel->text().isEmpty());
}

#include "moc_ZQBookmarkCell.cpp"
