/*
 * Opens a book's file away from the main thread and brings the result back to it. Whether the book
 * is a comic is settled first, because that decides which kernel loads the file. The kernel is
 * then questioned for reasons against reading, and handed to the main thread as the last step.
 */
#include "app/Services/OpenBooks/OpenedFile.h"

#include "app/Services/OpenBooks/CrashNote.h"
#include "app/Services/OpenBooks/DamagedFile.h"
#include "app/Services/OpenBooks/Kernel/ZQCartoonKernel.h"
#include "engine/epub/CEpubBook.h"

#include <QCoreApplication>

namespace {
// A strip of pictures has a kernel of its own.
Ref<ZQKernel> kernelFor(const ZQReadBook& book, int cartoonState) {
    const bool isComic = cartoonState == ZQEBook::Cartoon || book.isOriginalComic();
    // A training of a reading plan gets the ordinary kernel even when its book is a comic.
    if (!isComic || book.isReadPlanTraining) return ZQKernel::kernelByLoadingDocumentPath(book.filePath);
    const auto kernel = make<ZQCartoonKernel>();
    kernel->loadDocumentWithFilePath(book.filePath);
    return kernel;
}

OpenedFile opened(const ZQReadBook& book) {
    const CrashNote note(book.filePath);
    OpenedFile file{.cartoonState = int(book.cartoonState)};
    // Only an EPUB that was not probed yet is looked into; a state that is already known is kept.
    if (book.importType == ZQEBook::Epub && file.cartoonState == ZQEBook::NotProbed)
        file.cartoonState = engine::CEpubBook::readIsComic(book.filePath.toStdString()) ? ZQEBook::Cartoon
                                                                                        : ZQEBook::NoCartoon;
    file.kernel = kernelFor(book, file.cartoonState);
    if (auto* epub = qobject_cast<ZQEpubKernel*>(file.kernel.get())) epub->isTrial = book.isTrial();
    file.objection = objectionToFile(file.kernel.get(), book);
    if (!file.kernel) return file;
    if (book.importType == ZQEBook::Pdf) file.kernel->outlines(); // later that waits until a page is drawn
    // Qt lets an object be pushed only from the thread it lives in, so the worker has to do this
    // itself, after its own last use of the kernel.
    file.kernel->moveToThread(QCoreApplication::instance()->thread());
    return file;
}
}

AsyncTask<OpenedFile> OpenedFile::open(const Ref<ZQReadBook>& copyOfBook) {
    static Queue& engine = *new Queue("opening books"); // these outlive the program
    constexpr int sideBySide = 4; // a PDF may take many seconds, and has a program of its own
    static Queue& pdfs = *new Queue("opening PDFs", sideBySide);
    Queue& queue = copyOfBook->importType == ZQEBook::Pdf ? pdfs : engine;
    return AsyncTask<OpenedFile>::on(queue, [copyOfBook] { return opened(*copyOfBook); }).onMainThread();
}
