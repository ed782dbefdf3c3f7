#include "app/Reader/Marks/ZQBookmarkCell.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/SidePanel/SidePanelColors.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBookmarkCell)

void ZQBookmarkCell::configCellWithBookmark(const ZQBookMark& mark, const QString& chapterName,
                                            bool nightMode) {
    chapterLabel->setText(chapterName);
    chapterLabel->setTextColor(SidePanelColors::title(nightMode));
    timeLabel->setText(mark.pageNum > 0 ? QString("%1  第%2页").arg(mark.addTimeStr()).arg(mark.pageNum)
                                        : mark.addTimeStr());
    contentLabel->setText((ZQGlobal::isBig5EncodingEnabled() ? mark.big5Text() : mark.text).simplified());
    contentLabel->setTextColor(nightMode ? QColor(190, 190, 190) : QColor(80, 80, 80));
    noteLabel->setText(textOrEmpty(mark.noteText));
    noteLabel->setTextColor(nightMode ? QColor(214, 184, 142) : QColor(101, 58, 16));
}

#include "moc_ZQBookmarkCell.cpp"
