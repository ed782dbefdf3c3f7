/*
 * Reads plain text books through the engine's text interface. openInEngine loads the file there,
 * readStructure asks the same interface for the chapters it finds, each a range of bytes in the
 * one file, and paramsFor hands such a range back with a page index. Outlines found earlier come
 * in through setOutlines instead; both ways number the titled ones with numberChapters.
 */
#include "app/Services/OpenBooks/Kernel/ZQTxtKernel.h"

#include "engine/entry/CTxtInterface.h"
#include "platform/core/Log.h"

#include <QFileInfo>

namespace {

const char* messageFor(int result) {
    switch (result) {
    case -2:
        return "解析错误!";
    case -3:
        return "解码错误!";
    case -4:
        return "文件读取错误!";
    case -5:
        return "文件错误!";
    default:
        return "未知 LayoutReKind 类型值!";
    }
}

// Those with a title.
QList<Ref<ZQOutline>> numberChapters(const QList<Ref<ZQOutline>>& outlines) {
    QList<Ref<ZQOutline>> chapters;
    for (const Ref<ZQOutline>& outline : outlines) {
        if (outline->text.isEmpty()) continue;
        // Written on the object that both lists share. With the titles "A", "" and "B", A gets 0
        // and B gets 1, while their outlineIndex from readStructure stays 0 and 2.
        outline->chapterIndex = int(chapters.size());
        chapters << outline;
    }
    return chapters;
}

}

engine::CInterface& ZQTxtKernel::engineFace() const { return engine::CTxtInterface::getInstance(); }

QString ZQTxtKernel::getBookName() const { return QFileInfo(documentPath()).completeBaseName(); }

bool ZQTxtKernel::openInEngine(const QString& path) {
    return engine::CTxtInterface::getInstance().loadDocument({path.toStdString(), engine::BookType::Txt}) ==
           0;
}

// The size is 0 for an empty or absent file, so the engine isn't asked for those.
bool ZQTxtKernel::hasContent() { return QFileInfo(documentPath()).size() > 0 && useEngine(); }

engine::CEBookParams ZQTxtKernel::paramsFor(const ZQOutline& outline, int pageNumber) const {
    engine::CEBookParams params(outline.documentPath.toStdString(), engine::BookType::Txt);
    params.setStartByte(int(outline.startByte));
    params.setEndByte(int(outline.endByte));
    params.setPageIndex(pageNumber);
    return params;
}

ZQKernel::Structure ZQTxtKernel::readStructure() {
    // Named, so that it lives until the method returns and covers the call of getOutlines.
    const EngineUse use = useEngine();
    if (!use) return {};
    const QString path = documentPath();
    std::vector<engine::CChapter> found;
    const int result =
        engine::CTxtInterface::getInstance().getOutlines({path.toStdString(), engine::BookType::Txt}, found);
    if (result != engine::Opened) {
        LogWarning("%1", messageFor(result));
        return {};
    }

    QList<Ref<ZQOutline>> outlines;
    QString titleBefore;
    for (const engine::CChapter& chapter : found) {
        const auto outline = make<ZQOutline>();
        outline->text = QString::fromStdString(chapter.title);
        // Compared with the neighbour's title as it was given out, so that two titled neighbours
        // always differ: "A", "A", "A" becomes "A", "A(1)", "A".
        if (!outline->text.isEmpty() && outline->text == titleBefore) outline->text += "(1)";
        titleBefore = outline->text;
        outline->startByte = chapter.startByte;
        outline->endByte = chapter.endByte;
        outline->documentPath = path;
        outline->outlineIndex = int(outlines.size());
        outlines << outline;
    }
    return {outlines, numberChapters(outlines)};
}

void ZQTxtKernel::setOutlines(const QList<Ref<ZQOutline>>& outlines) {
    setStructure({outlines, numberChapters(outlines)});
}

#include "moc_ZQTxtKernel.cpp"
