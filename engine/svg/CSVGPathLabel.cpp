#include "engine/svg/CSVGPathLabel.h"

#include "engine/canvas/IZQOutputPath.h"
#include "engine/svg/SVGNumbers.h"
#include "engine/text/Characters.h"

#include <algorithm>

namespace engine {

namespace {

using Segment = CSVGPathLabel::Segment;

Point reflected(Point point, Point centre) { return {2 * centre.x - point.x, 2 * centre.y - point.y}; }

// Follows the commands of a path: one letter, then the numbers that it takes. What it takes beyond them is
// passed over.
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
        float n[6] = {};
        size_t count = 0;
        for (float number = 0; takeSVGNumber(data, number);)
            if (count < 6) n[count++] = number;
        Point origin = isRelative ? current : Point{};
        auto point = [&](int i) { return Point{n[i] + origin.x, n[i + 1] + origin.y}; };
        add(command, n, origin, point);
        previous = command;
    }

    template <class PointAt>
    void add(char command, const float* n, Point origin, PointAt point) {
        switch (command) {
        case 'M':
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
            Point control = smoothControl('Q', 'T');
            return append(Segment::Quadratic, control, control, point(0));
        }
        case 'Z':
            if (!segments.empty()) segments.push_back({Segment::Close, current, current, current});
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
        bool goesOn = previous == curve || previous == smoothCurve;
        return goesOn ? reflected(lastControl, current) : current;
    }

    std::vector<Segment>& segments;
    Point current;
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
        bool isPoint = bounds.width() == 0 && bounds.height() == 0;
        if (segment.kind == Segment::Move && isPoint)
            bounds = {segment.end.x, segment.end.y, segment.end.x, segment.end.y};
        if (segment.kind == Segment::Close) continue;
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
