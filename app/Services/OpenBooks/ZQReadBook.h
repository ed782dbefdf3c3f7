#pragma once

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// The reader's own copy of a book on the shelf. It shares the shelf's row; what it adds is no column.
class ZQReadBook : public ZQEBook {
    Q_OBJECT
    FIELD(int, currentPageNo)
    OBSERVED(int, currentChapterNo, setCurrentChapterNo)
    FIELD(QString, filePath)   // of the book's file or folder
    FIELD(QString, modVersion) // the revision of its content
    FIELD(bool, isReadPlanTraining)
    FIELD(qint64, mhType) // the kind of comic
public:
    Ref<ZQKernel> openedKernel; // of its file, for the reader, which takes it

    static Ref<ZQReadBook> readBookWithEBook(const ZQEBook& book);

    // Writes what this copy has changed into the row, if there is one. What others have changed there stays,
    // such as reading time that has been sent meanwhile, or a loan that has been bought.
    void saveToShelf();

    // The time of the newest reading position in the cloud that this device has seen or sent, in seconds
    // since 1970. Whole seconds are kept.
    double readProgressOpTime() const;
    void setReadProgressOpTime(double time);

private:
    QString readProgressOpTimeKey() const;

    QVariantMap savedColumns; // as this copy had them when it was made or last saved
    double knownOpTime = 0;   // with its fraction; another copy may have stored a later one
};
