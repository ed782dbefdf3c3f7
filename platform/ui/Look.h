#pragma once

#include <QColor>
#include <QString>

// The look that the whole application shares: its type scale, its colours and its measures.
// Layout files call the colours by the same names.
namespace Look {
// Point sizes of text.
inline constexpr double titleSize = 18;   // navigation bars, headings of a page
inline constexpr double headingSize = 16; // headings in a page, buttons
inline constexpr double bodySize = 15;    // what one reads
inline constexpr double detailSize = 13;  // what stands beside it
inline constexpr double captionSize = 11; // counts, dates, hints
inline constexpr double badgeSize = 10;

// Colours.
QColor text();        // what one reads
QColor secondary();   // what stands beside it
QColor tertiary();    // counts, dates, hints
QColor placeholder(); // what an empty field asks for
QColor accent();      // what can be done, what is chosen
QColor positive();    // what is on, what went well
QColor link();
QColor background(); // behind cards and rows
QColor surface();    // cards, rows, bars
QColor pressed();    // a row under the finger
QColor separator();
QColor fill(); // fields, tracks, resting controls

// One of the above by its name; an invalid colour for any other name.
QColor colorNamed(const QString& name);

// Measures in points.
inline constexpr double margin = 15; // from the screen's edge
inline constexpr double gap = 8;     // between things that belong together
inline constexpr double cornerRadius = 5;
inline constexpr double hairline = 0.5;
inline constexpr double touchSize = 44; // the least side of what a finger should hit
}
