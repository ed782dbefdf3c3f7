/*
 * Reads the "d" text of a path once, when the label is made, into a list of segments with absolute
 * points. The parser keeps the current point, the start of the figure, the last control point and
 * the last command, because relative, smooth and closing commands depend on what came before. Arcs
 * become cubic curves here. The bounds are taken from the finished list, and drawing replays it
 * without reading the text again.
 */
#include "engine/svg/CSVGPathLabel.h"

#include "engine/canvas/IZQOutputPath.h"
#include "engine/svg/SVGNumbers.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace engine {

namespace {

using Segment = CSVGPathLabel::Segment;

Point reflected(Point point, Point centre) { return {2 * centre.x - point.x, 2 * centre.y - point.y}; }

// The numbers that a command takes; 0 for one that takes none.
size_t countNumbers(char command) {
    constexpr std::pair<std::string_view, size_t> counts[] = {
        {"HV", 1}, {"MLT", 2}, {"QS", 4}, {"C", 6}, {"A", 7}};
    for (const auto& [commands, count] : counts)
        if (commands.find(command) != commands.npos) return count;
    return 0;
}

// Follows the commands of a path: one letter, then its numbers, as often as there are more of them.
class PathParser {
public:
    explicit PathParser(std::vector<Segment>& segments) : segments(segments) {}

    void parse(std::string_view data) {
        while (!data.empty()) {
            char letter = data.front();
            data.remove_prefix(1);
            if (isAsciiLetter(letter)) runCommand(letter, data);
        }
    }

private:
    void runCommand(char letter, std::string_view& data) {
        bool isRelative = letter >= 'a';
        char command = isRelative ? static_cast<char>(letter - 'a' + 'A') : letter;
        const size_t count = countNumbers(command);
        if (count == 0) return closeFigure(command);
        // A round needs its full set of numbers: "L 1 2 3" gives one line to (1, 2) and drops the
        // 3. The step of the loop runs after the change from M to L below, so previous then holds
        // L.
        for (float n[7] = {}; takeNumbers(data, command, n, count); previous = command) {
            Point origin = isRelative ? current : Point{};
            add(command, n, origin, [&](int i) { return Point{n[i] + origin.x, n[i + 1] + origin.y}; });
            if (command == 'M') command = 'L'; // what follows without a letter of its own
        }
    }

    // An arc's two flags are one digit each, and need nothing between them and what follows.
    static bool takeNumbers(std::string_view& data, char command, float* n, size_t count) {
        for (size_t i = 0; i < count; ++i) {
            // "A5 5 0 0110 20" holds the flags 0 and 1 and then the end (10, 20); read as a plain
            // number, "0110" would swallow three values at once.
            const bool isFlag = command == 'A' && (i == 3 || i == 4);
            const size_t digit = isFlag ? data.find_first_not_of(" \t\r\n,") : data.npos;
            if (digit != data.npos && (data[digit] == '0' || data[digit] == '1')) {
                n[i] = static_cast<float>(data[digit] - '0');
                data.remove_prefix(digit + 1);
            } else if (!takeSVGNumber(data, n[i])) {
                return false;
            }
        }
        return true;
    }

    template <class PointAt>
    void add(char command, const float* n, Point origin, PointAt point) {
        switch (command) {
        case 'M':
            figureStart = point(0);
            return append(Segment::Move, point(0));
        case 'L':
            return append(Segment::Line, point(0));
        case 'H':
            return append(Segment::Line, {n[0] + origin.x, current.y});
        case 'V':
            return append(Segment::Line, {current.x, n[0] + origin.y});
        case 'C':
            return append(Segment::Cubic, point(0), point(2), point(4));
        case 'S':
            return append(Segment::Cubic, smoothControl('C', 'S'), point(0), point(2));
        case 'Q':
            return append(Segment::Quadratic, point(0), point(0), point(2));
        case 'T': {
            // Worked out before append overwrites lastControl and current. It is stored twice, so
            // a further T can mirror it in turn.
            Point control = smoothControl('Q', 'T');
            return append(Segment::Quadratic, control, control, point(0));
        }
        case 'A':
            return appendArc({std::abs(n[0]), std::abs(n[1])}, n[2], n[3] != 0, n[4] != 0, point(5));
        }
    }

    void closeFigure(char command) {
        if (command != 'Z' || segments.empty()) return;
        segments.push_back({Segment::Close, current, current, current});
        // The next command goes on from the start of the figure: after "M5 5 l3 0 z", a "l0 2"
        // ends at (5, 7).
        current = figureStart;
        // Keeps an S or T that follows from mirroring a control point of the closed figure.
        previous = command;
    }

    // A part of an ellipse from the current point on, in curves of a quarter turn at most. Of the four ways
    // there the flags choose one.
    void appendArc(Point radii, float degrees, bool isLong, bool isClockwise, Point end) {
        if (radii.x == 0 || radii.y == 0 || end == current) return append(Segment::Line, end);
        const double turn = degrees * std::numbers::pi / 180, cosine = std::cos(turn), sine = std::sin(turn);
        // Seen from the middle between both ends, along the ellipse's own axes.
        const double dx = (current.x - end.x) / 2, dy = (current.y - end.y) / 2;
        const double x = cosine * dx + sine * dy, y = cosine * dy - sine * dx;
        double rx = radii.x, ry = radii.y;
        // At most 1 when an ellipse of these radii can span both ends. Otherwise both radii grow
        // by the same factor: with radii of 1 and ends 4 apart, reach is 4 and the radii become 2.
        const double reach = x * x / (rx * rx) + y * y / (ry * ry);
        if (reach > 1) {
            rx *= std::sqrt(reach);
            ry *= std::sqrt(reach);
        }
        // With radii of 5 and ends 6 apart, reach is 0.36 and the root 1.33, which puts the centre
        // 4 from the middle; the sign picks the side. For radii that had to grow, the max gives 0,
        // and the centre is the middle itself.
        const double distance = (isLong == isClockwise ? -1 : 1) * std::sqrt(std::max(1 / reach - 1, 0.0));
        const double cx = distance * rx * y / ry, cy = -distance * ry * x / rx;
        const auto angleOf = [&](double px, double py) { return std::atan2((py - cy) / ry, (px - cx) / rx); };
        const double start = angleOf(x, y);
        double sweep = angleOf(-x, -y) - start;
        // The difference of two angles may run against the wanted direction; a full turn more or
        // less leads to the same end the other way round.
        if (isClockwise && sweep < 0) sweep += 2 * std::numbers::pi;
        if (!isClockwise && sweep > 0) sweep -= 2 * std::numbers::pi;

        const Point middle{(current.x + end.x) / 2, (current.y + end.y) / 2};
        const auto onPage = [&](double px, double py) {
            return Point{static_cast<float>(middle.x + cosine * (cx + rx * px) - sine * (cy + ry * py)),
                         static_cast<float>(middle.y + sine * (cx + rx * px) + cosine * (cy + ry * py))};
        };
        const int count = std::max(static_cast<int>(std::ceil(std::abs(sweep) / (std::numbers::pi / 2))), 1);
        // With control arms of this length a cubic follows the arc closely: about 0.552 of the
        // radius for a quarter turn.
        const double step = sweep / count, reachOfControl = 4.0 / 3 * std::tan(step / 4);
        for (int i = 0; i < count; ++i) {
            const double a = start + i * step, b = a + step;
            // The last curve gets the given end itself, so rounding can't shift the point from
            // which the next command goes on.
            append(Segment::Cubic,
                   onPage(std::cos(a) - reachOfControl * std::sin(a),
                          std::sin(a) + reachOfControl * std::cos(a)),
                   onPage(std::cos(b) + reachOfControl * std::sin(b),
                          std::sin(b) - reachOfControl * std::cos(b)),
                   i + 1 < count ? onPage(std::cos(b), std::sin(b)) : end);
        }
    }

    void append(Segment::Kind kind, Point end) { append(kind, end, end, end); }

    void append(Segment::Kind kind, Point control1, Point control2, Point end) {
        segments.push_back({kind, control1, control2, end});
        lastControl = control2;
        current = end;
    }

    // Goes on in the direction in which a curve of the same kind has ended.
    Point smoothControl(char curve, char smoothCurve) const {
        // With the current point at (10, 0) and the last control at (8, 4) the new one is (12,
        // -4). After another kind of command it is the current point itself.
        bool goesOn = previous == curve || previous == smoothCurve;
        return goesOn ? reflected(lastControl, current) : current;
    }

    std::vector<Segment>& segments;
    Point current;
    Point figureStart;
    Point lastControl;
    char previous = 0;
};

}

void widen(Rect& box, Point point) {
    box = {std::min(box.left, point.x), std::min(box.top, point.y), std::max(box.right, point.x),
           std::max(box.bottom, point.y)};
}

CSVGPathLabel::CSVGPathLabel(int startIndex, SharedAttributes attributes)
    : CSVGShapeLabel(TagKind::SvgPath, startIndex, std::move(attributes)) {
    PathParser(segments).parse(textOf("d"));
    computeBounds();
}

void CSVGPathLabel::computeBounds() {
    for (const Segment& segment : segments) {
        // While the box is still a single point, a move starts it afresh, so that (0, 0) isn't in
        // the bounds of a path that lies elsewhere.
        bool isPoint = bounds.width() == 0 && bounds.height() == 0;
        if (segment.kind == Segment::Move && isPoint)
            bounds = {segment.end.x, segment.end.y, segment.end.x, segment.end.y};
        if (segment.kind == Segment::Close) continue;
        // A curve stays within the hull of its ends and controls, so the box holds it but may be
        // larger than what is drawn.
        for (Point point : {segment.control1, segment.control2, segment.end})
            widen(bounds, point);
    }
}

bool CSVGPathLabel::addToPath(IZQOutputPath& path) const {
    for (const Segment& segment : segments) {
        switch (segment.kind) {
        case Segment::Move:
            path.moveTo(segment.end.x, segment.end.y);
            break;
        case Segment::Line:
            path.lineTo(segment.end.x, segment.end.y);
            break;
        case Segment::Cubic:
            path.cubicTo(segment.control1, segment.control2, segment.end);
            break;
        case Segment::Quadratic:
            path.quadTo(segment.control1, segment.end);
            break;
        case Segment::Close:
            path.closeFigure();
        }
    }
    return !segments.empty();
}

}
