#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "platform/ui/UITableViewCell.h"

// A mark in a list: its colour, when it was made, its page, the marked text and the note on it.
class ZQBookmarkCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, colorDot)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UILabel>, pageLabel)
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(Ref<UIView>, noteBox)
    FIELD(Ref<UILabel>, noteLabel)
public:
    static double cellHeight(const QString& noteText, double width);

    void configCellWithBookmark(const ZQBookMark& mark, bool nightMode);
};
