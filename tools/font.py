"""Copies an OpenType font with some characters drawn as others, and set less tightly."""
import struct


def tables_of(font):
    count = struct.unpack_from(">H", font, 4)[0]
    for i in range(count):
        tag, _, start, length = struct.unpack_from(">4sIII", font, 12 + 16 * i)
        yield tag, font[start:start + length]


def glyphs(cmap):
    """Character -> glyph, from the table's Unicode part (format 4)."""
    for i in range(struct.unpack_from(">H", cmap, 2)[0]):
        platform, encoding, start = struct.unpack_from(">HHI", cmap, 4 + 8 * i)
        if (platform, encoding) == (3, 1) and struct.unpack_from(">H", cmap, start)[0] == 4:
            return format4(cmap[start:])
    raise ValueError("the font has no Unicode table of format 4")


def format4(part):
    count = struct.unpack_from(">H", part, 6)[0] // 2
    column = [struct.unpack_from(f">{count}H", part, 14 + 2 * count * i + (2 if i else 0)) for i in range(4)]
    offsets_at = 16 + 6 * count
    found = {}
    for i, (last, first, delta, offset) in enumerate(zip(*column)):
        for char in range(first, last + 1):
            glyph = char
            if offset:
                glyph = struct.unpack_from(">H", part, offsets_at + 2 * i + offset + 2 * (char - first))[0]
            if glyph and char != 0xFFFF:
                found[char] = (glyph + delta) & 0xFFFF
    return found


def cmap_of(found):
    """One part of format 12: a group for each character."""
    groups = b"".join(struct.pack(">III", char, char, glyph) for char, glyph in sorted(found.items()))
    head = struct.pack(">HHIII", 12, 0, 16 + len(groups), 0, len(found))
    return struct.pack(">HHHHI", 0, 1, 3, 10, 12) + head + groups


def widened(hmtx, count, gap, more):
    """Each glyph's way to the next one grows by `gap`, and by what `more` says."""
    for glyph in range(count):
        advance, side = struct.unpack_from(">Hh", hmtx, 4 * glyph)
        if advance:
            hmtx = hmtx[:4 * glyph] + struct.pack(">Hh", advance + gap + more.get(glyph, 0), side) + hmtx[4 * glyph + 4:]
    return hmtx


def redrawn(font, instead, gap=0, space=0):
    """The font's bytes, where each character of `instead` shows the glyph of another. `gap` and `space`, in the font's
    units, part letters and words."""
    tables = dict(tables_of(font))
    found = glyphs(tables[b"cmap"])
    found.update({ord(char): found[ord(other)] for char, other in instead.items()})
    tables[b"cmap"] = cmap_of(found)
    widths = struct.unpack_from(">H", tables[b"hhea"], 34)[0]
    tables[b"hmtx"] = widened(tables[b"hmtx"], widths, gap, {found[ord(" ")]: space})

    start = 12 + 16 * len(tables)
    directory, body = font[:12], b""
    for tag, table in tables.items():
        padded = table + bytes(-len(table) % 4)
        total = sum(struct.unpack(f">{len(padded) // 4}I", padded)) & 0xFFFFFFFF
        directory += struct.pack(">4sIII", tag, total, start + len(body), len(table))
        body += padded
    return directory + body
