#pragma once

#include <QByteArray>
#include <QString>

struct fz_context;

// The fonts for PDF documents that come without their own, from a folder of the application's. What isn't
// there the library replaces by fonts of its own.
class PDFFonts {
public:
    explicit PDFFonts(const QString& resourceFolder);

    // This object must outlive the context.
    void install(fz_context* context) const;

    // Null when the folder has no file for the font.
    QByteArray fileOfStandardFont(const char* name) const;
    QByteArray fileOfChineseFont() const;

private:
    QByteArray existing(const QString& name) const;

    QString folder;
};
