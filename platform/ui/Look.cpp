/*
 * Builds the shared palette from plain RGB values, opaque throughout, and finds a colour by the
 * name that layout files use.
 */
#include "platform/ui/Look.h"

#include <QHash>

namespace Look {
QColor text() { return {51, 51, 51}; }
QColor secondary() { return {102, 102, 102}; }
QColor tertiary() { return {153, 153, 153}; }
QColor placeholder() { return {194, 194, 200}; }
QColor accent() { return {255, 78, 78}; }
QColor positive() { return {76, 217, 100}; }
QColor link() { return {34, 118, 183}; }
QColor background() { return {245, 245, 245}; }
QColor surface() { return {255, 255, 255}; }
QColor pressed() { return {239, 237, 231}; }
QColor separator() { return {225, 225, 225}; }
QColor fill() { return {229, 229, 232}; }

// The table is filled on the first call and kept. A new colour needs its own entry here, or layout
// files cannot find it by name.
QColor colorNamed(const QString& name) {
    static const QHash<QString, QColor> colors{
        {"text", text()},           {"secondary", secondary()},
        {"tertiary", tertiary()},   {"placeholder", placeholder()},
        {"accent", accent()},       {"positive", positive()},
        {"link", link()},           {"background", background()},
        {"surface", surface()},     {"pressed", pressed()},
        {"separator", separator()}, {"fill", fill()},
    };
    // Names match by exact case: "accent" is found, "Accent" yields an invalid QColor.
    return colors.value(name);
}
}
