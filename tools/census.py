#!/usr/bin/python3
"""Has the tests play the story, and names every class, event name and column that nobody meets in it, with the reason.

Fails if there is one without a reason. It takes a quarter of an hour.
usage: tools/census.py [the report of an earlier run]
"""
import re
import subprocess
import sys
import tempfile
import xml.etree.ElementTree as ElementTree
from collections import defaultdict
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
GAME = ROOT / "src/Game"

# These tests play what the content places. The others place things themselves.
PLAYS = ["Story", "Levels", "Movement", "Detective", "Machinery", "LittleGames", "UI.Title", "UI.Hud", "UI.SaveList", "UI.Credits", "UI.Film", "UI.Tour", "Input.Touch"]

SETTINGS = """<RunSettings><DataCollectionRunSettings><DataCollectors><DataCollector friendlyName="Code Coverage"><Configuration><Format>Cobertura</Format>
<CodeCoverage><ModulePaths><Include><ModulePath>.*Duskwharf\\.Game\\.dll$</ModulePath></Include></ModulePaths></CodeCoverage>
</Configuration></DataCollector></DataCollectors></DataCollectionRunSettings></RunSettings>"""

# By the start of a file's path, or by a name. "spare" works and is tested, and the story has had no need of it yet.
REASONS = {
    "developers": """DevConsole/ Data/ProtobufText/ Data/Config/ Data/Sprites/SpriteAltasManager.cs Core/Tools/OnScreenLog.cs UI/Films/VideoPlayers.cs DragArea LevelObjectStateTypeEnum""",
    "network": "Net/",
    "device": "UI/Adaptation/ Input/Modules/ CloseButtonHide InputKey_NS IconPathHX LittleIconHX",
    "older": """UI/Older/ UI/Binding/ UI/Stack/ OnMissionViewOpen OnMissionViewClose OnRegisteChapterUI OnHistoryViewInit OnHistoryViewSetEnable""",
    "error": "EventException SaveRefusedException ArchiveErrorArgs",
    "record": "GameEventInfo Vector2Int TriggerAnimation BoxPositionEvent IntensityEventInfo HrefInfo OrbitNodeStruct",
    "spare": """ObjectPool PoolObject Packages TarnBehaviour UIControlManager ButtonGroup IObserver OnDialogViewReset OnDialogViewSetText OnDialogViewSetIcon OnDialogViewAddChooseText ReturnLookAtValue
        ItemList MissionList ConfigurableIcon4 SetUnRead AudioID IF_Mission InquiryItem OpenNpcId OpenNpcInfoHistoryList ViewIcon LoseCtrl QuestOperation ExecuteWaitTime
        ExecuteLoseCtrl ExecuteQuestOpera CompleteEventList LoadFromArchive ClosenHintID RoleHide CameraUpDownRange MoveDirMode MoveSpeedMode Description RelatedItems
        ItemNeedsDes TriggerEvent Identity FormerName EventID XOffset Yoffset UnCallBack""",
}


def play():
    folder = Path(tempfile.mkdtemp(prefix="census-"))
    (folder / "settings").write_text(SETTINGS)
    played = "|".join(f"FullyQualifiedName~Duskwharf.Tests.{name}" for name in PLAYS)
    subprocess.run(["dotnet", "test", ROOT / "tests/Game.Tests", "--filter", played, "--collect", "Code Coverage", "--settings", folder / "settings",
                    "--results-directory", folder])
    report = next(folder.glob("*/*.cobertura.xml"))
    print(f"The report is {report}.")
    return report


def read(report):
    """How often each line has run, and each class."""
    lines, classes = defaultdict(int), defaultdict(int)
    for kind in ElementTree.parse(report).iter("class"):
        file = kind.get("filename").partition("src/Game/")[2]
        if not file or file.startswith("obj/"):
            continue
        name = re.split(r"[+/.]<|<", kind.get("name"))[0].rsplit(".", 1)[-1]
        classes[file, name] += 0
        for line in kind.iter("line"):
            classes[file, name] += int(line.get("hits"))
            lines[file, int(line.get("number"))] += int(line.get("hits"))
    return lines, classes


def raised(lines):
    """The event names that stand in a call, and those whose call has run."""
    called, ran = set(), set()
    for file in GAME.rglob("*.cs"):
        text, path = file.read_text(encoding="utf-8"), file.relative_to(GAME).as_posix()
        for call in re.finditer(r"TriggerEvent(?:<[^>(]*>)?\(((?:[^(),]|\([^()]*\))*)", text):
            names, at = re.findall(r"\w+", call[1]), text.count("\n", 0, call.start()) + 1
            called.update(names)
            if any(lines[path, at + near] for near in (-1, 0, 1)):
                ran.update(names)
    return called, ran


def columns():
    """Each column with what is said of it, and whether any row fills it."""
    filled = defaultdict(set)
    for file in (ROOT / "content").rglob("*.xml"):
        text = re.sub(r"<!--.*?-->", "", file.read_text(encoding="utf-8"), flags=re.S)
        if re.search(r"<(\w+)", text)[1] in ("rows", "table"):
            table = file.relative_to(ROOT / "content/tables").parts[0].removesuffix(".xml") if "tables" in file.parts else ""
            for row, fields in re.findall(r'<(\w+)((?:\s+\w+="[^"]*")+)', text):
                filled[table if row == "row" else row].update(re.findall(r'(\w+)="[^"]', fields))
    for file in (GAME / "Data/Config/Rows").glob("*Define.cs"):
        table = file.stem.removesuffix("Define")
        for summary, name in re.findall(r"(?:<summary>((?:(?!</summary>).)*)</summary>\s*)?\[Column\(\d+\)[^\n]*?public [\w<>?.]+ (\w+)", file.read_text(encoding="utf-8"), re.S):
            if table != "LocalizationDefine":
                yield f"{table}.{name}", summary, name in filled[table]


def reason(name, file="", said=""):
    if re.search(r"\bUnused\b|nothing calls", said):
        return "unused"
    if re.search("developer|whoever edits", said):
        return "developers"
    for why, those in REASONS.items():
        if any(name == one or (one.endswith(("/", ".cs")) and file.startswith(one)) for one in those.split()):
            return why
    return "spare" if re.search(rf"\b{name}\b", SPARE_PARTS) else None


SPARE_PARTS = (ROOT / "tests/Game.Tests/Core/SparePartTests.cs").read_text(encoding="utf-8")
lines, classes = read(sys.argv[1] if len(sys.argv) > 1 else play())
called, ran = raised(lines)
names = re.findall(r"const string (\w+)", (GAME / "Core/Bus/GameEvent.cs").read_text(encoding="utf-8"))
unexplained = 0
for title, all_of_it in {
    "classes": [(name, hits > 0, reason(name, file)) for (file, name), hits in sorted(classes.items())],
    "event names": [(name, name in ran, reason(name) if name in called else "unraised") for name in names],
    "columns": [(name, is_filled, reason(name.split(".")[1], said=said)) for name, said, is_filled in columns()],
}.items():
    missed = defaultdict(list)
    for name, is_met, why in all_of_it:
        if not is_met:
            missed[why or "WITHOUT A REASON"].append(name)
    print(f"\n{sum(is_met for _, is_met, _ in all_of_it)} of {len(all_of_it)} {title} are met. The others:")
    for why, those in sorted(missed.items()):
        print(f"  {why}: {', '.join(those)}")
    unexplained += len(missed["WITHOUT A REASON"])
sys.exit(unexplained > 0)
