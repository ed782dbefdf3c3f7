#include "app/Services/OpenBooks/Kernel/UnpackArchive.h"

#include "app/Services/OpenBooks/Kernel/PDFCalls.h"
#include "platform/core/Files.h"

#include <QDir>

namespace {

bool unpackEntry(fz_context* context, fz_archive* archive, int index, const QString& folder) {
    const char* name = nullptr;
    if (!attempt(context, [&] { name = fz_list_archive_entry(context, archive, index); })) return false;
    const QString path = QDir::cleanPath(QString::fromUtf8(name));
    if (QDir::isAbsolutePath(path) || path == ".." || path.startsWith("../")) return false;
    if (QByteArrayView(name).endsWith('/')) return QDir(folder).mkpath(path);

    fz_buffer* content = nullptr;
    if (!attempt(context, [&] { content = fz_read_archive_entry(context, archive, name); })) return false;
    unsigned char* bytes = nullptr;
    const size_t size = fz_buffer_storage(context, content, &bytes);
    const bool isWritten = Files::writeAtomically(
        folder + '/' + path, QByteArray::fromRawData(reinterpret_cast<char*>(bytes), qsizetype(size)));
    fz_drop_buffer(context, content);
    return isWritten;
}

}

bool unpackArchive(const QString& archive, const QString& folder) {
    const QByteArray path = archive.toUtf8();
    fz_context* context = fz_new_context(nullptr, nullptr, FZ_STORE_DEFAULT);
    fz_archive* opened = nullptr;
    int count = 0;
    bool isWhole = context && attempt(context, [&] {
                       opened = fz_open_zip_archive(context, path.constData());
                       count = fz_count_archive_entries(context, opened);
                   });
    for (int i = 0; i < count && isWhole; ++i)
        isWhole = unpackEntry(context, opened, i, folder);
    fz_drop_archive(context, opened);
    fz_drop_context(context);
    return isWhole;
}
