/*
 * Fills the table rows for noted books, in two layouts, and for the single notes of a book. A
 * row's model reaches its cell through setModel. In the note cell the two tap slots don't act
 * themselves: they pass an event number and the tapped button on, and the page that handles the
 * event decides what happens to the note.
 */
#pragma once

#include "app/UserCenter/Lists/DeedHeadlineView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "platform/ui/UIButton.h"

// A book that has notes.
class MyNoteCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, bookCoverView)
    FIELD(Ref<UILabel>, lblBookNotesCount)
    FIELD(Ref<UILabel>, lblWriteDate)

public:
    void setModel(const QVariant& model) override;
};

// The same on the personal main page.
class ZQBookNoteListCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<DeedHeadlineView>, headlineView)
    FIELD(Ref<ZQ50CoverView>, bookCover)
    FIELD(Ref<UILabel>, noteCountLabel)

public:
    void setModel(const QVariant& model) override;
};

// One note, or an underline.
class ZQBookNoteDetailCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, dateLabel)
    FIELD(Ref<UILabel>, contentLabel) // what is marked
    FIELD(Ref<UILabel>, explainLabel)
    FIELD(Ref<UIButton>, deleteButton)
    FIELD(Ref<UIButton>, shareButton)

public:
    // These travel as a plain int to handleZQBookNoteDetailCellEvent, which compares it with these
    // names.
    enum Event { Delete = 3, Share = 4 };

    void setModel(const QVariant& model) override;
    Q_SLOT void tapDelete() { notifyEvent(Delete, deleteButton); }
    Q_SLOT void tapShare() { notifyEvent(Share, shareButton); }
};
