#pragma once

#include "app/Reader/Marks/ZQBookMark.h"
#include "platform/ui/UITableViewCell.h"

// A mark in a list: its chapter, when it was made, the marked text and the note on it.
class ZQBookmarkCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, chapterLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(Ref<UILabel>, noteLabel)
public:
    void configCellWithBookmark(const ZQBookMark& mark, const QString& chapterName, bool nightMode);
};
