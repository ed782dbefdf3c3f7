#pragma once

#include <QFont>
#include <QString>

#include <functional>

// A face at a size. A font without a name is no font: whoever draws takes its default.
class UIFont {
    Q_GADGET
    Q_PROPERTY(QString fontName READ fontName)
    Q_PROPERTY(double pointSize READ pointSize)
    Q_PROPERTY(double lineHeight READ lineHeight)
public:
    UIFont() = default;

    static UIFont systemFontOfSize(double size);
    static UIFont boldSystemFontOfSize(double size);
    static UIFont fontWithName(const QString& name, double size);
    // "15", "bold 15" or "FZLTHK--GBK1-0 15", as layout files write it; no font when the text is none of
    // these.
    static UIFont fontFromText(const QString& text);

    UIFont fontWithSize(double size) const;

    const QString& fontName() const { return name; }
    QString familyName() const;
    double pointSize() const { return size; }

    // The line's measures; they depend on the size alone, so that rows of mixed faces keep one rhythm.
    double ascender() const;
    double descender() const; // below 0
    double lineHeight() const;
    double capHeight() const;

    QFont qFont() const;

    explicit operator bool() const { return !name.isEmpty(); }
    friend bool operator==(const UIFont&, const UIFont&) = default;

    // The application may draw everything in faces of its own: these answer the name of the face
    // to use, for each way of asking for a font. An empty function changes nothing.
    struct Replacements {
        std::function<QString()> system;
        std::function<QString()> boldSystem;
        std::function<QString(const QString&)> named;
    };
    static void setReplacements(const Replacements& replacements);
    // A font of exactly this face, whatever the replacements say.
    static UIFont face(const QString& name, double size);

private:
    QString name;
    double size = 0;
};
