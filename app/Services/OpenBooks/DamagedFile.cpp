/*
 * Chooses the message for an unreadable book: the password first, then missing content, with
 * advice that depends on book.imported.
 */
#include "app/Services/OpenBooks/DamagedFile.h"

#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"

QString damagedFileText(const ZQEBook& book) {
    return book.imported ? "文件已损坏，无法打开" : "文件错误，请重新下载";
}

QString objectionToFile(ZQKernel* file, const ZQEBook& book) {
    // The cast gives null for a null file too.
    const auto* pdf = qobject_cast<ZQPdfKernel*>(file);
    if (pdf && pdf->isNeedPassword()) return "暂不支持打开受密码保护的PDF文件";
    return file && file->hasContent() ? QString() : damagedFileText(book);
}
