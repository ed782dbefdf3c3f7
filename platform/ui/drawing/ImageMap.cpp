/*
 * Finds pictures by name and makes them when they are first asked for. The first query reads the
 * folder: loose files become entries under their base names, then the tables add theirs. An image
 * is made from its entry by fetching the source picture and applying the options, and is then
 * kept, even when it came out empty. One mutex guards entries, made images and problems; it is
 * recursive because images can refer to other images and public methods call each other.
 */
#include "platform/ui/drawing/ImageMap.h"

#include "platform/ui/UIColor.h"
#include "platform/ui/UIFont.h"

#include <QCoreApplication>
#include <QDir>
#include <QDirIterator>
#include <QGlyphRun>
#include <QPainter>
#include <QPainterPath>
#include <QRawFont>
#include <QSvgRenderer>
#include <QTextLayout>

namespace {
// The icon font joins the letters of an icon's name into one glyph.
QPainterPath iconOutline(const QString& name) {
    constexpr int side = 240;
    QFont font("Material Icons");
    font.setPixelSize(side);
    font.setHintingPreference(QFont::PreferNoHinting);
    QTextLayout layout(name, font);
    layout.beginLayout();
    layout.createLine().setPosition({0, 0});
    layout.endLayout();
    const QList<QGlyphRun> runs = layout.glyphRuns();
    // A name that the font does not know stays several glyphs or falls apart into several runs,
    // and gives an empty path.
    if (runs.size() != 1 || runs.first().glyphIndexes().size() != 1) return {};
    QPainterPath path = runs.first().rawFont().pathForGlyph(runs.first().glyphIndexes().first());
    // A glyph's outline stands on a baseline at y 0 and rises into negative y. Moved down and
    // scaled, -240 becomes 0 and the baseline becomes 1.
    path.translate(0, side);
    return QTransform::fromScale(1.0 / side, 1.0 / side).map(path);
}

// Icons are drawn in a square of side 1.
UIImage icon(const QString& name) {
    const QPainterPath outline = iconOutline(name);
    if (outline.isEmpty()) return {};
    // The outline is captured by value because the drawing runs after this function has returned;
    // black is only the colour to start from.
    return UIImage({24, 24}, [outline](QPainter& painter, const QRectF& rect) {
        painter.fillPath(
            QTransform::fromTranslate(rect.x(), rect.y()).scale(rect.width(), rect.height()).map(outline),
            Qt::black);
    });
}

// The font has its pictures in this one size.
UIImage emoji(const QString& character) {
    QFont font("Noto Color Emoji");
    font.setPixelSize(109);
    QImage pixels(136, 136, QImage::Format_ARGB32_Premultiplied);
    pixels.fill(Qt::transparent);
    QPainter painter(&pixels);
    painter.setFont(font);
    painter.drawText(pixels.rect(), Qt::AlignCenter, character);
    // Painting has to end before the pixels are handed on.
    painter.end();
    return UIImage(pixels, UIImage::screenScale);
}

UIImage drawing(const QString& path) {
    // The drawing function outlives this call and may be copied, while a QSvgRenderer cannot be,
    // so they share one.
    auto renderer = std::make_shared<QSvgRenderer>(path);
    if (!renderer->isValid()) return {};
    return UIImage(renderer->viewBoxF().size(),
                   [renderer](QPainter& painter, const QRectF& rect) { renderer->render(&painter, rect); });
}

QSizeF sizeFrom(const QString& text, QSizeF otherwise) {
    // Without an x the first and last part are the same: "24" gives 24x24, "70x40" gives 70x40. An
    // empty or unreadable text gives the fallback.
    const QStringList sides = text.split('x');
    const double width = sides.first().toDouble(), height = sides.last().toDouble();
    return width > 0 && height > 0 ? QSizeF(width, height) : otherwise;
}

// The order is left, top, right, bottom. Anything but four parts gives no margins.
QMarginsF marginsFrom(const QString& text) {
    const QStringList parts = text.split(',');
    return parts.size() == 4
               ? QMarginsF(parts[0].toDouble(), parts[1].toDouble(), parts[2].toDouble(), parts[3].toDouble())
               : QMarginsF();
}
}

ImageMap& ImageMap::shared() {
    // Made at the first call, which must come after the QCoreApplication exists, as the path
    // depends on it.
    static ImageMap map(QCoreApplication::applicationDirPath() + "/resources/images");
    return map;
}

ImageMap::ImageMap(const QString& folder) : folder(folder) {}

UIImage ImageMap::image(const QString& name) {
    std::lock_guard lock(mutex);
    load();
    if (const auto known = made.constFind(name); known != made.constEnd()) return *known;
    const auto entry = entries.constFind(name);
    if (entry == entries.constEnd()) return {};
    // With a made from b and b made from a, the inner request for a finds this empty entry and
    // returns, so the recursion ends and both stay empty.
    made.insert(name, {}); // an image made of itself is none
    const UIImage image = make(*entry);
    made.insert(name, image);
    return image;
}

bool ImageMap::contains(const QString& name) {
    std::lock_guard lock(mutex);
    load();
    return entries.contains(name);
}

QStringList ImageMap::names() {
    std::lock_guard lock(mutex);
    load();
    QStringList all = entries.keys();
    // A hash has no order of its own, so sorting keeps the list the same from run to run.
    all.sort();
    return all;
}

QStringList ImageMap::faults() {
    std::lock_guard lock(mutex);
    load();
    QStringList all = problems;
    // This makes every image not yet made, so it can take long. Both calls lock the mutex again,
    // which the recursive mutex allows.
    for (const QString& name : names()) {
        if (!image(name)) all.append(entries[name].place + ": no picture for " + name);
    }
    return all;
}

void ImageMap::load() {
    if (loaded) return;
    // Set before reading, so the folder is read once, even if it turns out empty.
    loaded = true;
    QStringList tables;
    for (QDirIterator files(folder, QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
        const QFileInfo file(files.next());
        if (file.suffix() == "images")
            tables.append(file.filePath());
        else
            entries.insert(file.completeBaseName(), {"file:" + file.filePath(), {}, file.fileName()});
    }
    // A later table replaces names from an earlier one, so the order must not hang on how the
    // folder is listed. Loose files are entered before, so a table also wins over them.
    tables.sort();
    for (const QString& table : std::as_const(tables))
        readTable(table);
}

void ImageMap::readTable(const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) return;
    const QStringList lines = QString::fromUtf8(file.readAll()).split('\n');
    static const QStringList known{"size",  "color", "background", "radius",
                                   "scale", "caps",  "template",   "turn"};
    for (int i = 0; i < lines.size(); i++) {
        QStringList words = lines[i].simplified().split(' ', Qt::SkipEmptyParts);
        // Only a # at the start of the line makes a comment; the one in color=#333333 is left
        // alone.
        if (words.isEmpty() || words.first().startsWith('#')) continue;
        const QString place = QFileInfo(path).fileName() + ":" + QString::number(i + 1);
        if (words.size() < 2) {
            problems.append(place + ": a name without a picture");
            continue;
        }
        const QString name = words.takeFirst();
        // The repeated name is reported, yet the new entry still takes the place of the old one
        // below.
        if (entries.contains(name))
            problems.append(place + ": " + name + " stands already in " + entries[name].place);
        Entry entry{words.takeFirst(), {}, place};
        for (const QString& word : std::as_const(words)) {
            const QString option = word.section('=', 0, 0);
            if (!known.contains(option)) problems.append(place + ": unknown option " + word);
            // Only the first = divides, so a value may contain others. A word without one gets an
            // empty value.
            entry.options.insert(option, word.section('=', 1));
        }
        entries.insert(name, entry);
    }
}

UIImage ImageMap::make(const Entry& entry) {
    // Only the first colon divides kind from name, so a file path that has a colon of its own
    // stays whole.
    const UIImage source = picture(entry.picture.section(':', 0, 0), entry.picture.section(':', 1));
    if (!source) return {};
    const auto& options = entry.options;
    const QColor color = UIColor::colorNamed(options.value("color"));
    const QColor background = UIColor::colorNamed(options.value("background"));
    const double radius = options.value("radius").toDouble();
    const double share = options.value("scale", "1").toDouble();
    const double turn = options.value("turn").toDouble();
    const QSizeF size = sizeFrom(options.value("size"), source.size());
    // A source with nothing to change is passed on as it is, without another drawing around it.
    // The radius does not count here, as it only shapes a background.
    const bool plain = !color.isValid() && !background.isValid() && share == 1 && turn == 0;

    UIImage image = source;
    if (!plain || size != source.size()) {
        const UIImage shape =
            color.isValid() ? source.imageWithRenderingMode(UIImage::AlwaysTemplate) : source;
        // Everything is captured by value, since the drawing happens after make has returned.
        image = UIImage(size, [=](QPainter& painter, const QRectF& rect) {
            if (background.isValid()) {
                painter.setPen(Qt::NoPen);
                painter.setBrush(background);
                painter.drawRoundedRect(rect, radius, radius);
            }
            // With size=70, radius=35 and scale=0.6, a 24x24 glyph is drawn 42x42 in the middle of
            // a circle 70 wide.
            QRectF place({}, shape.size().scaled(rect.size() * share, Qt::KeepAspectRatio));
            // The origin goes to the centre first so that the picture turns about its own middle.
            // The background is painted already and does not turn.
            painter.translate(rect.center());
            painter.rotate(turn);
            place.moveCenter({0, 0});
            shape.drawInRect(painter, place, color);
        });
    }
    // These two come last because they must hold for the finished image, not for the source.
    if (options.value("template") == "yes") image = image.imageWithRenderingMode(UIImage::AlwaysTemplate);
    if (options.contains("caps"))
        image = image.resizableImageWithCapInsets(marginsFrom(options.value("caps")), UIImage::Stretch);
    return image;
}

UIImage ImageMap::picture(const QString& kind, const QString& name) {
    if (kind == "glyph") return icon(name);
    if (kind == "emoji") return emoji(name);
    // Goes back into image(), which uses the kept images and stops circles.
    if (kind == "image") return image(name);
    if (kind != "file") return {};
    return name.endsWith(".svg") ? drawing(name) : UIImage::imageWithContentsOfFile(name);
}
