// A PDF: its contents, its cover, its last page and a selection on that.
#include "app/Services/OpenBooks/Kernel/PDFDocument.h"
#include "platform/core/Clock.h"
#include "platform/core/Log.h"

#include <QFile>
#include <QTemporaryDir>

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    // One folder and one path serve all inputs; each input overwrites the file of the one before.
    static const QTemporaryDir folder;
    static const QString path = folder.filePath("fuzzed.pdf");
    Log::setSink([](const Log::Line&) {});
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly)) __builtin_trap();
    file.write(reinterpret_cast<const char*>(data), qint64(size));
    // The document opens the file by its path, so all bytes must have been written out by now.
    file.close();

    const auto document = std::make_shared<PDFDocument>(QString());
    if (document->open(path) != PDFDocument::Opened) return 0;
    constexpr int deepest = 2, patience = 1; // seconds
    document->outline(deepest);
    for (const int page : {0, document->pageCount() - 1}) {
        // At most 300 by 400, yet at least one pixel each way, since an image without pixels
        // cannot be painted on.
        QImage picture(document->pageSize(page).boundedTo({300, 400}).expandedTo({1, 1}),
                       QImage::Format_RGB32);
        Subscription limit = callAfter(patience, [document] { document->abortDraw(); });
        document->drawPage(page, picture);
        // Otherwise the abort meant for this page could strike the next.
        limit.cancel();
    }
    document->selectText({0, 0}, {300, 400});
    return 0;
}
