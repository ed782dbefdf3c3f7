/*
 * Answers questions about a PDF by sending each as a PDFCall to a host process, which ask starts
 * when there is none. Answers come back in the fields of the call or as bytes read from the host.
 * A question that fails while it is still wanted goes into givenUp and is refused from then on;
 * when it took too long, the user defaults keep it too, and open reads it back from there. open
 * must come first, since it sets the path and the page count that the others rely on.
 */
#include "app/Services/OpenBooks/Kernel/PDFDocument.h"

#include "platform/core/Log.h"
#include "platform/core/UserDefaults.h"
#include "platform/filehosts/pdf/PDFCall.h"

#include <QDataStream>
#include <QDateTime>
#include <QFileInfo>

namespace {

// What took too long in which file isn't tried again at the next start either.
const QString slowFilesKey = "SlowPDFs";

// A page that can't be measured can't be drawn either.
QString nameOf(const PDFCall& call) {
    const auto kind = call.kind == PDFCall::MeasurePage ? PDFCall::DrawPage : call.kind;
    return QString("%1 %2").arg(kind).arg(call.page);
}

}

PDFDocument::PDFDocument(const QString& resourceFolder, int mostSeconds)
    : fonts(resourceFolder.toUtf8() + "/resources/fonts"), mostSeconds(mostSeconds) {}

PDFDocument::~PDFDocument() = default;

// Another file in its place, or more time, is another chance.
QString PDFDocument::nameOfFile() const {
    const QFileInfo file(path);
    const qint64 changed = file.lastModified().toMSecsSinceEpoch();
    return QString("%1 %2 %3 %4").arg(mostSeconds).arg(file.size()).arg(changed).arg(file.fileName());
}

void PDFDocument::giveUp(const PDFCall& call, bool isSlow) {
    LogWarning("given up: page %1 of %2", call.page, path);
    givenUp[nameOf(call)] = call.width;
    if (!isSlow) return;
    constexpr int mostFiles = 100;
    QVariantMap files = UserDefaults::standard().dictionary(slowFilesKey);
    // The list starts anew at 100 files, so it can't grow without end.
    if (files.size() >= mostFiles) files.clear();
    files[nameOfFile()] = givenUp;
    UserDefaults::standard().set(slowFilesKey, files);
}

// Given up at a width of 800, a page is refused at 800 and at 1200 but may still be tried at 600.
bool PDFDocument::isGivenUp(const PDFCall& call) const {
    const auto known = givenUp.constFind(nameOf(call));
    return known != givenUp.constEnd() && known->toInt() <= call.width;
}

bool PDFDocument::ask(PDFCall& call) {
    if (isGivenUp(call)) return false;
    qstrncpy(call.password, password, sizeof call.password);
    // An abort concerns drawings alone; a file that has gone ends other questions too.
    const auto isWanted = [this, isDrawing = call.kind == PDFCall::DrawPage] {
        return !(isDrawing && isAborted) && QFile::exists(path);
    };
    auto outcome = FileHost::Killed;
    // Only a host that was killed leads to a second try, with a new process; a question that took
    // too long ends the loop at once.
    for (int attempt = 0; attempt < 2 && outcome == FileHost::Killed && isWanted(); ++attempt) {
        QFile file(path);
        if (!host && file.open(QFile::ReadOnly)) host = FileHost::start("pdfhost", fonts);
        if (!host) return false;
        outcome = host->ask(call, mostSeconds, isWanted, file.handle());
        if (outcome != FileHost::Answered) host.reset();
    }
    if (outcome == FileHost::Answered) return true;
    // An aborted drawing or a deleted file says nothing against the question, so neither is
    // recorded.
    if (isWanted()) giveUp(call, outcome == FileHost::TookTooLong);
    return false;
}

PDFDocument::OpenResult PDFDocument::open(const QString& newPath, const QString& newPassword) {
    close();
    path = newPath;
    password = newPassword.toUtf8();
    // This needs the new path, from which nameOfFile makes the key.
    givenUp = UserDefaults::standard().dictionary(slowFilesKey).value(nameOfFile()).toMap();
    PDFCall call{.kind = PDFCall::CountPages, .page = -1};
    const bool isAnswered = ask(call);
    // The count comes back in the field that otherwise names the page; a document without pages
    // counts as damaged.
    if (isAnswered && call.result == PDFCall::Done && call.page > 0) {
        pageCount_ = call.page;
        return Opened;
    }
    close();
    return isAnswered && call.result == PDFCall::NeedsPassword ? NeedsPassword : Damaged;
}

void PDFDocument::close() {
    host.reset();
    pageCount_ = 0;
    givenUp.clear();
    drawnPage = -1;
}

QList<PDFDocument::OutlineEntry> PDFDocument::outline(int deepest) {
    PDFCall call{.kind = PDFCall::ReadContents, .page = -1, .depth = deepest};
    QList<OutlineEntry> entries;
    if (pageCount() == 0 || !ask(call)) return entries;
    // After an answer there is a host: ask resets it only when it got none.
    QDataStream stream(host->read(call.length));
    while (!stream.atEnd()) {
        qint32 depth, page, parent;
        QByteArray title;
        stream >> depth >> page >> parent >> title;
        // A parent has to stand in the list already, so its position is below the present size, or
        // -1 at the top. The entries before a broken one are kept.
        if (stream.status() != QDataStream::Ok || parent >= entries.size()) break;
        entries << OutlineEntry{depth, QString::fromUtf8(title), page, parent};
    }
    return entries;
}

QSize PDFDocument::pageSize(int page) {
    PDFCall call{.kind = PDFCall::MeasurePage, .page = page};
    const bool isKnown = page >= 0 && page < pageCount() && ask(call);
    return isKnown ? QSize(call.width, call.height).expandedTo({1, 1}) : QSize(100, 100);
}

PDFDocument::DrawResult PDFDocument::drawPage(int page, QImage& picture,
                                              const std::function<bool()>& isWanted) {
    // The order matters: an abort from before this line is forgotten, so isWanted is asked after
    // it, and an abort that comes later is kept.
    isAborted = false;
    if (isWanted && !isWanted()) isAborted = true;
    PDFCall call{
        .kind = PDFCall::DrawPage, .page = page, .width = picture.width(), .height = picture.height()};
    const bool isAnswered = !isAborted && ask(call);
    if (isAnswered && host->readInto(picture.bits(), picture.sizeInBytes())) {
        drawnPage = page;
        drawnSize = picture.size();
    } else {
        picture.fill(Qt::white);
    }
    if (isAborted) return Aborted;
    if (!isAnswered) return TookTooLong;
    return call.result == PDFCall::Done ? Drawn : Lost;
}

QString PDFDocument::selectText(QPointF from, QPointF to) {
    PDFCall call{.kind = PDFCall::SelectText,
                 .page = drawnPage,
                 .width = drawnSize.width(),
                 .height = drawnSize.height(),
                 .fromX = float(from.x()),
                 .fromY = float(from.y()),
                 .toX = float(to.x()),
                 .toY = float(to.y())};
    return drawnPage != -1 && ask(call) ? QString::fromUtf8(host->read(call.length)) : QString();
}
