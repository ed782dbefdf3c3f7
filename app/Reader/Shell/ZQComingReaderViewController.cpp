/*
 * Shows the book's name and a message that books of its kind can't be read yet.
 */
#include "app/Reader/Shell/ZQComingReaderViewController.h"

#include "app/ZQFramework/ComesLater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQComingReaderViewController)

ZQComingReaderViewController::ZQComingReaderViewController(const QString& kindOfBooks)
    : kindOfBooks(kindOfBooks) {
    setNibName("ZQComingReaderViewController");
}

void ZQComingReaderViewController::viewDidLoad() {
    ZQBaseReaderViewController::viewDidLoad();
    // Without a book there is no name to show, so the labels stay as they are.
    if (!book) return;
    comesLater("Reading " + kindOfBooks);
    nameLabel->setText(book->name);
    messageLabel->setText(QString("这个版本还不能阅读%1\n请等待以后的更新").arg(kindOfBooks));
}

#include "moc_ZQComingReaderViewController.cpp"
