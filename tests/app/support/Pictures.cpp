/*
 * Names the tour's pictures after their stop and state, finds them again by that name, and pastes
 * them onto contact sheets. The sheets are named the same way, with the series in place of the
 * stop, so the functions for pictures also serve to name and remove sheets.
 */
#include "tests/app/support/Pictures.h"

#include "tests/core/BuildFolder.h"

#include <QDir>
#include <QImage>
#include <QPainter>

namespace {
constexpr QSize shownScreen(375, 667);
constexpr int sheetColumns = 5, screensOnSheet = 10, sheetMargin = 16, captionHeight = 30;

QFileInfoList filesOfStop(const QString& stop) {
    const QDir folder(buildFolder("tour"));
    // The picture without a state comes first. The hyphen keeps other stops out: "shelf" takes
    // "shelf-dark.png" but not "shelves.png".
    return folder.entryInfoList({stop + ".png"}) + folder.entryInfoList({stop + "-*.png"});
}

QImage contactSheet(const QFileInfoList& files) {
    const QSize cell = shownScreen + QSize(sheetMargin, captionHeight);
    const int count = int(files.size());
    // Seven files make five columns and (7 + 4) / 5 = 2 rows, so the sheet is 5 * 391 + 16 = 1971
    // wide and 2 * 697 + 16 = 1410 high.
    QImage sheet(std::min(count, sheetColumns) * cell.width() + sheetMargin,
                 (count + sheetColumns - 1) / sheetColumns * cell.height() + sheetMargin,
                 QImage::Format_RGB32);
    sheet.fill(QColor(96, 100, 108));
    QPainter painter(&sheet);
    QFont font = painter.font();
    font.setPixelSize(15);
    painter.setFont(font);
    painter.setPen(Qt::white);
    for (int i = 0; i < count; ++i) {
        // The file with index 6 goes into column 1 of row 1, with its corner at (407, 697).
        const QPoint corner(sheetMargin + i % sheetColumns * cell.width(), i / sheetColumns * cell.height());
        const QString caption = painter.fontMetrics().elidedText(files[i].completeBaseName(), Qt::ElideMiddle,
                                                                 shownScreen.width());
        painter.drawText(QRect(corner, QSize(shownScreen.width(), captionHeight)), Qt::AlignCenter, caption);
        painter.drawImage(
            corner + QPoint(0, captionHeight),
            QImage(files[i].filePath()).scaled(shownScreen, Qt::KeepAspectRatio, Qt::SmoothTransformation));
    }
    return sheet;
}
}

QString Pictures::stopOf(const QString& test) {
    // "Tour_Shelf.opens" gives "Shelf". Later underscores stay: "Tour_Shelf_Night.opens" gives
    // "Shelf_Night".
    return test.startsWith("Tour_") ? test.section('.', 0, 0).section('_', 1) : QString();
}

QString Pictures::fileInTour(const QString& stop, const QString& state) {
    return buildFolder("tour") + '/' + stop + (state.isEmpty() ? "" : '-' + state) + ".png";
}

void Pictures::removeThoseOfStop(const QString& stop) {
    for (const QFileInfo& file : filesOfStop(stop))
        QFile::remove(file.filePath());
}

bool Pictures::drawContactSheets(const QString& area, const QStringList& tests) {
    const QString series = "sheet-" + area;
    // Otherwise sheets with higher numbers would be left over from a run that had more pictures.
    removeThoseOfStop(series);
    QFileInfoList files;
    for (const QString& test : tests)
        files << filesOfStop(stopOf(test));
    // With 23 files, the sheets 1 and 2 hold ten each and sheet 3 the last three.
    for (int first = 0; first < files.size(); first += screensOnSheet) {
        const QString path = fileInTour(series, QString::number(first / screensOnSheet + 1));
        if (!contactSheet(files.mid(first, screensOnSheet)).save(path)) return false;
        std::printf("%s\n", qPrintable(path));
    }
    return true;
}
