/*
 * Fills and lays out one row of the table of contents: the title, a short note at the right, and a
 * lock on chapters that must be bought. show() works all of it out from the outline, the book and
 * the mode, by separate rules for serials and for other books. It also sets the indentation level,
 * from which layoutSubviews() later places the title.
 */
#include "app/Reader/SidePanel/ZQReaderCategoryCell.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Serial/SerialChapters.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Reader/SidePanel/SidePanelColors.h"

namespace {
constexpr int deepestLevel = 6; // below it a title would have no room left

QString detailOf(const ZQOutline& outline, bool isSerial) {
    // Pages are counted from 0 but shown from 1: a chapter with startPageCount 0 reads "1".
    if (!isSerial && outline.isExist) return QString::number(outline.startPageCount + 1);
    if (outline.chapterId.isEmpty()) return "";
    return outline.isTimeFree ? "限免" : outline.isFree ? "免费" : "";
}

// Only a trial lacks chapters because they cost something; other files may just be incomplete.
bool isForSale(const ZQOutline& outline, const ZQEBook& book) {
    if (!book.isSerial()) return !outline.isExist && book.isTrial();
    // In a serial, a single reason is enough to leave the lock off: the book is held whole, or the
    // chapter is free, free for now, bought or already here.
    return !book.holding().isWhole() && !outline.isFree && !outline.isTimeFree && !outline.isBought &&
           !SerialChapters::isHere(outline);
}

struct Colors {
    QColor title, detail;
};

Colors colorsOf(const ZQOutline& outline, bool isCurrent, bool isNightMode) {
    const QColor chosen = ZQReaderSettingValues::chosenColor(), absent(156, 156, 154);
    // Comes before the test for absence, so the current chapter has the chosen colour even if it
    // isn't there.
    if (isCurrent) return {chosen, chosen};
    if (!outline.isExist) return {absent, absent};
    return {SidePanelColors::title(isNightMode), {151, 150, 148}};
}
}

ZQReaderCategoryCell::ZQReaderCategoryCell()
    : UITableViewCell(Value1), lock(make<UIImageView>(UIImage::imageNamed("reader_category_lock"))) {
    setBackgroundColor(Qt::transparent);
    selectionStyle = SelectionNone;
    indentationWidth = 30;
    textLabel()->setFont(UIFont::systemFontOfSize(14));
    textLabel()->setNumberOfLines(2);
    detailTextLabel()->setFont(UIFont::systemFontOfSize(12));
    detailTextLabel()->setTextAlignment(NSTextAlignment::Right);
    lock->setContentMode(Right);
    contentView()->addSubview(lock);
}

void ZQReaderCategoryCell::show(const ZQOutline& outline, const ZQEBook& book, bool isCurrent,
                                bool isNightMode) {
    const Colors colors = colorsOf(outline, isCurrent, isNightMode);
    textLabel()->setText(ZQGlobal::isBig5EncodingEnabled() ? outline.big5Text() : outline.text);
    textLabel()->setTextColor(colors.title);
    detailTextLabel()->setText(detailOf(outline, book.isSerial()));
    detailTextLabel()->setTextColor(colors.detail);
    lock->setHidden(!isForSale(outline, book));
    setIndentationLevel(std::clamp(outline.level, 0, deepestLevel));
}

void ZQReaderCategoryCell::prepareForReuse() {
    UITableViewCell::prepareForReuse();
    textLabel()->setText("");
    detailTextLabel()->setText("");
}

void ZQReaderCategoryCell::layoutSubviews() {
    // The base class goes first, since it may place the labels itself; the frames below have the
    // last word.
    UITableViewCell::layoutSubviews();
    const double left = indentationWidth * indentationLevel(), rowHeight = contentView()->height();
    // At the deepest level 6 the title starts at 6 * 30 = 180, which leaves 320 - 180 - 50 = 90
    // points on a row 320 wide.
    textLabel()->setFrame({left, 0, width() - left - 50, rowHeight});
    detailTextLabel()->setFrame({width() - 45, 0, 45, rowHeight});
    // The lock lies over the note's place. The two don't clash in a serial, where a locked chapter
    // is never free and so has no note.
    lock->setFrame({width() - 40, 0, 40, height()});
}

#include "moc_ZQReaderCategoryCell.cpp"
