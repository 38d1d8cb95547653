"""Says which source files can be compiled as one unit, for whole builds that want to be quick.

    units.py FILE...    prints a line "UNIT FILE" for each that need not be alone

A unit is made of up to eight files of a package. Files keep short names to themselves, in unnamed namespaces,
and two windows may both have a TitleText: such files come to different units.
"""

import pathlib
import re
import sys

ROOT = pathlib.Path(__file__).resolve().parent.parent
MOST_FILES = 8
NO_CODE = re.compile(r'''//[^\n]*|/\*.*?\*/|R"(\w*)\(.*?\)\1"|"(?:\\.|[^"\\\n])*"|\b\d[\w.']*|'(?:\\.|[^'\\\n])+'|'''
                     r'^\#\s*include[^\n]*', re.S | re.M)
DECLARED = re.compile(r"(?<![\w:])([A-Za-z_]\w*)\s*(?=[,;=@]|:(?!:)|$)")
OUTSIDE_NAMESPACE = re.compile(r"^(?:#\s*define|(?:static|const|constexpr)\b[^;{=(\[]*?)\s(\w+)\s*(?:[;{=(\[]|$)", re.M)
NOT_NAMES = {"const", "final", "noexcept", "operator", "static_assert"}


def closed(code, start):
    """Where the block ends that opens at start."""
    depth = 0
    for brace in re.compile("[{}]").finditer(code, start):
        depth += 1 if brace[0] == "{" else -1
        if depth == 0:
            return brace.start()
    return len(code)


def replaced(brackets, mark, code):
    """The code with a mark for each pair of brackets and what it holds."""
    innermost = re.compile("[{0}][^{0}{1}]*[{1}]".format(*map(re.escape, brackets)))
    while (shorter := innermost.sub(mark, code)) != code:
        code = shorter
    return code


def code_of(path):
    return NO_CODE.sub(" ", pathlib.Path(path).read_text(encoding="utf-8"))


def declared(body):
    """What is declared in a piece of code, and not deeper inside of it."""
    body = re.sub(r"\benum\s+(?!class)(\w*)[^{;]*\{([^}]*)\}", r"\1; \2", body)  # its values are names like others
    body = re.sub(r"\b(?:class|struct)\s+(\w+)[^;{>]*(?=[;{])", r"\1", body)  # but not what a class comes from
    for brackets, mark in ("()", "@"), ("{}", ";"), ("[]", "@"), ("<>", ""):
        body = replaced(brackets, mark, body)
    found = set(DECLARED.findall(re.sub(r"=[^,;]*", "", body))) - NOT_NAMES
    return {name for name in found if len(name) == 1 or not name.isupper()}  # TEST and the like are calls


def names(path):
    """The names that a file keeps to itself, and all that it uses."""
    code = code_of(path)
    own = set(OUTSIDE_NAMESPACE.findall(code))
    for block in re.finditer(r"^namespace\s*\{", code, re.M):
        own |= declared(code[block.end():closed(code, block.end() - 1)])
    return own, set(re.findall(r"(?<![\w.:>])[A-Za-z_]\w*", code))


def main(paths):
    public = set()
    for folder in "Classes", "platform":
        for header in (ROOT / folder).rglob("*.h"):
            public |= declared(code_of(header))
    units = {}  # by package: [files, their own names, all names they use]
    for path in sorted(paths):
        own, used = names(path)
        if own & public:
            continue  # a header could mean the other
        package = units.setdefault("_".join(pathlib.Path(path).relative_to(ROOT).parts[:2]), [])
        for unit in package:
            if len(unit[0]) < MOST_FILES and not own & unit[2] and not used & unit[1]:
                break
        else:
            unit = [], set(), set()
            package.append(unit)
        unit[0].append(path)
        unit[1].update(own)
        unit[2].update(used)
    for package, made in units.items():
        for number, (files, _, _) in enumerate(made):
            for path in files:
                print(f"{package}_{number}", path)


if __name__ == "__main__":
    main(sys.argv[1:])
