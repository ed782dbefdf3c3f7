#pragma once

#include "app/Services/Library/Import/ZQDirectoryWatcher.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"

class ZQImportBookManagerDelegate {
public:
    virtual ~ZQImportBookManagerDelegate() = default;
    virtual void importBookManagerDidHandleNewImportedFile(const QString& destinationPath) = 0;
};

// Makes shelf books of files: of those that others hand to it, and of those that turn up among the user's
// documents.
class ZQImportBookManager : public Object, public ZQDirectoryWatcherDelegate {
    Q_OBJECT
public:
    using ImportWay = ZQSandboxHelper::ImportWay;
    static constexpr int NoBook = 9999;

    static ZQImportBookManager& defaultManager();
    ZQImportBookManager();

    Weak<ZQImportBookManagerDelegate> delegate;

    void startMonitoring(); // looks through the documents again

    // A file gets its row after it has moved; one that the program's end has left without gets it now.
    static void finishInterruptedImports();

    // Takes the file into its import folder and onto the shelf, and tells the delegate. Null when it can't.
    Ref<ZQEBook> importFile(const QString& path, ImportWay way);
    // The second half of that, for a file that has moved there already.
    Ref<ZQEBook> shelveFile(const QString& destination, ImportWay way);

    // For a file that lies in its import folder; null when it is no book, or gets no row.
    static Ref<ZQEBook> importBookSaveToDatabaseWithFilePath(const QString& path, ImportWay way);
    static Ref<ZQEBook> ebookWithImportPath(const QString& path, ImportWay way);
    static int fileTypeWithPath(const QString& path); // a ZQEBook::ImportType, or NoBook

    void direcoryWatcherDidFoundNewFileAtPath(const QString& path) override;

private:
    Ref<ZQDirectoryWatcher> directoryWatcher;
};
