/*
 * Turns the font names that the application uses into installed fonts, and gives line measures
 * that depend on the size alone. The factory methods first let the installed replacements choose a
 * name, then store just name and size. The name is resolved to a family, weight and slant by
 * faceNamed() only when qFont() or familyName() is called.
 */
#include "platform/ui/UIFont.h"

#include "platform/ui/text/FontFiles.h"

#include <QFontInfo>
#include <QHash>
#include <QRegularExpression>

namespace {
const QString SystemFace = "System";
const QString BoldSystemFace = "System-Bold";

struct Face {
    QString family;
    QFont::Weight weight = QFont::Normal;
    bool italic = false;
};

// Every face that the application names, and the installed one that takes its place.
const QHash<QString, Face>& faces() {
    static const QString sans = "Noto Sans CJK SC", serif = "Noto Serif CJK SC",
                         mono = "Noto Sans Mono CJK SC";
    static const QHash<QString, Face> all{
        {SystemFace, {sans}},       {BoldSystemFace, {sans, QFont::Bold}},
        {"FZLTHK--GBK1-0", {sans}}, {"STHeitiSC-Medium", {sans, QFont::Bold}},
        {"FZFSK--GBK1-0", {serif}}, {"FZKTK--GBK1-0", {serif}},
        {"Helvetica", {sans}},      {"Times-Roman", {serif}},
        {"Courier", {mono}},        {"Times-Bold", {serif, QFont::Bold}},
    };
    return all;
}

// A face that the table lacks is judged by its name, and by its file if it has one.
Face faceNamed(const QString& name) {
    if (const auto known = faces().constFind(name); known != faces().constEnd()) return *known;
    // The part before the first hyphen may still be in the table: "Courier-Bold" finds Courier's
    // family and gets its weight below. Otherwise the system face serves.
    Face face = faces().value(name.section('-', 0, 0), faces().value(SystemFace));
    // A family found through the font's file beats the one from the table.
    if (const QString family = FontFiles::familyOfFont(name); !family.isEmpty()) face.family = family;
    if (name.contains("Light")) face.weight = QFont::Light;
    // Medium and Semibold are drawn bold as well. This comes after Light, so it wins when a name
    // holds both.
    if (name.contains("Bold") || name.contains("Medium") || name.contains("Semibold"))
        face.weight = QFont::Bold;
    face.italic = name.contains("Italic") || name.contains("Oblique");
    return face;
}

UIFont::Replacements& replacements() {
    static UIFont::Replacements installed;
    return installed;
}

// QFont takes fractions of a pixel only by way of points, whose size depends on the display.
double pixelsPerPoint() {
    static const double ratio = [] {
        QFont probe;
        probe.setPixelSize(720);
        // A large probe keeps rounding small. If 720 pixels are 540 points, the ratio is 1.33, and
        // a size of 13.5 pixels is asked for as about 10.1 points.
        return 720 / QFontInfo(probe).pointSizeF();
    }();
    return ratio;
}
}

void UIFont::setReplacements(const Replacements& chosen) { replacements() = chosen; }

UIFont UIFont::face(const QString& name, double size) {
    UIFont font;
    font.name = name;
    font.size = size;
    return font;
}

UIFont UIFont::systemFontOfSize(double size) {
    return face(replacements().system ? replacements().system() : SystemFace, size);
}

UIFont UIFont::boldSystemFontOfSize(double size) {
    return face(replacements().boldSystem ? replacements().boldSystem() : BoldSystemFace, size);
}

UIFont UIFont::fontWithName(const QString& name, double size) {
    return face(replacements().named ? replacements().named(name) : name, size);
}

UIFont UIFont::fontFromText(const QString& text) {
    static const QRegularExpression form("^(?:(\\S+)\\s+)?([0-9.]+)$");
    const auto match = form.match(text.trimmed());
    const double size = match.captured(2).toDouble();
    if (size <= 0) return {};
    const QString name = match.captured(1);
    if (name.isEmpty()) return systemFontOfSize(size);
    return name == "bold" ? boldSystemFontOfSize(size) : fontWithName(name, size);
}

// Goes through face(), since the name has been through the replacements already and must not be
// replaced twice.
UIFont UIFont::fontWithSize(double newSize) const { return face(name, newSize); }

QString UIFont::familyName() const { return faceNamed(name).family; }

// Chinese characters and capitals stand in the middle of the line.
double UIFont::ascender() const { return 0.98 * size; }
// Ascender and descender together fill the line: at size 10, 9.8 + 2.2 = 12.
double UIFont::descender() const { return -0.22 * size; }
double UIFont::lineHeight() const { return 1.2 * size; }
double UIFont::capHeight() const { return 0.73 * size; }

QFont UIFont::qFont() const {
    const Face face = faceNamed(name);
    QFont font(face.family);
    // Whole sizes are set in pixels directly. Qt rejects sizes of 0 and below, so those take the
    // other branch, where 0.1 is the least.
    if (size == int(size) && size > 0)
        font.setPixelSize(int(size));
    else
        font.setPointSizeF(qMax(size, 0.1) / pixelsPerPoint());
    font.setWeight(face.weight);
    font.setItalic(face.italic);
    font.setHintingPreference(QFont::PreferNoHinting);
    font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferAntialias | QFont::NoSubpixelAntialias));
    return font;
}

#include "moc_UIFont.cpp"
