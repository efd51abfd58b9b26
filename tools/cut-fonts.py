#!/usr/bin/python3
"""Cuts the game's fonts from Noto CJK into content/fonts. Run it when the build says that the fonts lack a character.

Needs (Debian): apt install fonttools fonts-noto-cjk
usage: tools/cut-fonts.py [folder that holds the Noto .ttc files]
"""
import re
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
CONTENT = ROOT / "content"
NOTO = Path(sys.argv[1] if len(sys.argv) > 1 else "/usr/share/fonts/opentype/noto")
FAMILIES = {"sans": "NotoSansCJK-Regular.ttc", "serif": "NotoSerifCJK-Bold.ttc"}
FIRST_EAST_ASIAN = 0x2E80


def span(first, last):
    return {chr(code) for code in range(first, last + 1)}


def rows(encoding, first, last):
    """The characters of some rows of a two-byte encoding; the old standards put the common ones first."""
    pairs = (bytes([row, cell]) for row in range(first, last + 1) for cell in range(0x40, 0xFF))
    return {text for pair in pairs if len(text := pair.decode(encoding, "ignore")) == 1}


def letters(text):
    return {letter for letter in text if letter >= " "}


# A language is written in its own font, so that each character has the shape that its readers know. What stands outside of
# the languages' texts, such as their names on the title, may be asked of any font.
content = "\n".join(file.read_text(encoding="utf-8") for file in CONTENT.rglob("*.xml"))
LANGUAGES = {"simplified": "ChineseSimplified", "traditional": "ChineseTraditional", "japanese": "Japanese", "korean": "Korean"}
own = {script: letters("".join(re.findall(f"<{name}>(.*?)</{name}>", content, re.S))) for script, name in LANGUAGES.items()}
shared = letters(re.sub(f"<({'|'.join(LANGUAGES.values())})>.*?</\\1>", "", content, flags=re.S))

# What the code writes by itself: the signs on the keys, and the developers' log.
own["simplified"] |= letters("".join(file.read_text(encoding="utf-8") for file in (ROOT / "src").rglob("*.cs")))

used = shared.union(*own.values())
western = span(0x20, 0x7E) | span(0xA0, 0x17F) | span(0x2010, 0x203A) | set("€™←↑→↓−") | {c for c in used if ord(c) < FIRST_EAST_ASIAN}
eastern = western | (shared - span(0xAC00, 0xD7A3)) | span(0x3000, 0x30FF) | span(0xFF01, 0xFF5E)

# The same character has another shape in each of the scripts, so each gets its own face of the collection.
# Western text is cut from the Korean face, whose quotation marks are narrow.
CUTS = {
    "western": (1, western),
    "japanese": (0, eastern | own["japanese"] | rows("euc_jp", 0xB0, 0xCF)),
    "korean": (1, eastern | shared | own["korean"] | rows("euc_kr", 0xB0, 0xC8)),
    "simplified": (2, eastern | own["simplified"] | rows("gb2312", 0xB0, 0xD7)),
    "traditional": (3, eastern | own["traditional"] | rows("big5", 0xA4, 0xC6)),
}


def cut(family, script):
    face, wanted = CUTS[script]
    subprocess.run(["pyftsubset", NOTO / FAMILIES[family], f"--font-number={face}", "--text=" + "".join(sorted(wanted)),
                    "--no-hinting", "--notdef-outline", "--layout-features=kern,ccmp,mark,mkmk", "--name-IDs=*",
                    f"--output-file={CONTENT / 'fonts' / f'{family}_{script}.otf'}"], check=True)


with ThreadPoolExecutor() as pool:
    for job in [pool.submit(cut, family, script) for family in FAMILIES for script in CUTS]:
        job.result()
