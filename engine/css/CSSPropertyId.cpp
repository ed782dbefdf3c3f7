/*
 * Turns a property's name, as a sheet writes it, into its id. The table is built once from the
 * property list, and a name that isn't in it goes through a chain of older spellings, each tried
 * only while nothing is found.
 */
#include "engine/css/CSSPropertyId.h"

#include "engine/text/Strings.h"

#include <unordered_map>

namespace engine {

CSSPropertyId cssPropertyId(std::string_view name) {
    static const std::unordered_map<std::string_view, CSSPropertyId> ids = {
#define PROPERTY(id, name, ...) {name, CSSPropertyId::id},
#define INHERITED PROPERTY
#define APPLIED PROPERTY
#define SHORTHAND PROPERTY
#include "engine/css/CSSProperties.inc"
    };
    const std::string wanted = toLowerCase(name);
    auto found = ids.find(wanted);
    // Books for old readers move their texts by these names alone.
    constexpr std::string_view oldPrefix = "-webkit-";
    // Prefixes match the start alone, so -webkit-transform-origin is looked up as transform-origin
    // too.
    for (const std::string_view moving : {"-webkit-transform", "-webkit-animation", "-webkit-background"})
        if (found == ids.end() && wanted.starts_with(moving))
            found = ids.find(std::string_view(wanted).substr(oldPrefix.size()));
    // Of the names before the standard's, many books for vertical writing have one alone.
    for (const std::string_view standard :
         {"writing-mode", "text-emphasis", "text-emphasis-style", "text-emphasis-position"})
        if (found == ids.end() && wanted.ends_with(standard)) found = ids.find(standard);
    // The newer break-before is found as page-break-before.
    if (found == ids.end() && wanted.starts_with("break-")) found = ids.find("page-" + wanted);
    // Overrides whatever the table gave.
    if (wanted == "font-variant-caps") return CSSPropertyId::FontVariant;
    return found == ids.end() ? CSSPropertyId::None : found->second;
}

}
