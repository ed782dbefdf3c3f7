/*
 * Fills three kinds of row: two for a book with its number of notes, one for a single note. Each
 * setModel tests the model's type before it calls the base, so a model of another type leaves the
 * row unchanged. Times arrive in seconds and are turned into milliseconds here.
 */
#include "app/UserCenter/Notes/NoteCells.h"

#include "app/UserCenter/Lists/MyListBusiness.h"
#include "app/UserCenter/Lists/ZQFromView.h"
#include "app/ZQ50API/Reading/BookNotes.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(MyNoteCell)
REGISTER_CLASS(ZQBookNoteListCell)
REGISTER_CLASS(ZQBookNoteDetailCell)

namespace {
QString noteCountText(const BookNoteListModel& book) { return QString("共%1条笔记").arg(book.count); }
}

void MyNoteCell::setModel(const QVariant& model) {
    const auto book = refIn<BookNoteListModel>(model);
    if (!book) return;
    ZQ50BindableTableViewCell::setModel(model);
    bookCoverView->setImageWithURL(book->bookCoverPic, UIImage::imageNamed("bookcover-84x120"));
    lblBookNotesCount->setText(noteCountText(*book));
    // listedDateText divides by 1000 again, so 1700000000 comes out as the same second; without
    // the factor the date would fall in January 1970.
    lblWriteDate->setText(listedDateText(book->modifyTime * 1000));
}

void ZQBookNoteListCell::setModel(const QVariant& model) {
    const auto book = refIn<BookNoteListModel>(model);
    if (!book) return;
    ZQ50BindableTableViewCell::setModel(model);
    // The doer is fixed as the user, so the line begins with "我" and the avatar comes from
    // UserInfo.
    headlineView->showDeed({SelfType::own}, "做了", "这本书的笔记", book->modifyTime * 1000);
    bookCover->setImageWithURL(book->imgUrl, UIImage::imageNamed("bookcover-168x240"));
    noteCountLabel->setText(noteCountText(*book));
}

void ZQBookNoteDetailCell::setModel(const QVariant& model) {
    const auto note = refIn<BookNoteDetailModel>(model);
    if (!note) return;
    ZQ50TableViewCell::setModel(model);
    // The factor 1000.0 makes the product a floating-point number of milliseconds.
    dateLabel->setText(ZQ50Formater::stringFromInterval(note->modifyTime * 1000.0, "yyyy-MM-dd"));
    contentLabel->setText(note->callOutInfo);
    explainLabel->setText(note->noteInfo);
    // A note without noteInfo gives up that label's space, and a reused row gets it back with the
    // next note that has one.
    setCollapsed(explainLabel.get(), note->noteInfo.isEmpty());
}

#include "moc_NoteCells.cpp"
