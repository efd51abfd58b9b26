#!/usr/bin/python3
"""Has the tests play the story, and names every class, event name and column that nobody meets in it, with the reason.

It also names the states that are only written or only read, and the fields that lead to a row and that no template sets. Fails if there
is anything without a reason. It takes a quarter of an hour; the content alone takes a second.
usage: tools/census.py [the report of an earlier run, or "content"]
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

# By the start of a file's path, by a name or by an event's number. "told" is said by a machine or puzzle, and nothing follows; "kept" is a
# thing's own memory, which nothing else shows. "spare" works and is tested, and the story has had no need of it yet.
REASONS = {
    "developers": """DevConsole/ Data/ProtobufText/ Data/Config/ Data/Sprites/SpriteAltasManager.cs Core/Tools/OnScreenLog.cs UI/Films/VideoPlayers.cs DragArea LevelObjectStateTypeEnum""",
    "network": "Net/",
    "device": "UI/Adaptation/ Input/Modules/ CloseButtonHide InputKey_NS IconPathHX LittleIconHX",
    "older": """UI/Older/ UI/Binding/ UI/Stack/ OnMissionViewOpen OnMissionViewClose OnRegisteChapterUI OnHistoryViewInit OnHistoryViewSetEnable""",
    "error": "EventException SaveRefusedException ArchiveErrorArgs",
    "told": "11067111 11075085 11075086 11155047 12002320 12002620 12002831 12002832 12002833 12004920 12005923 12005924 12005925 12006722",
    "fixed": "12005938 12005939",
    "record": "GameEventInfo Vector2Int TriggerAnimation BoxPositionEvent IntensityEventInfo HrefInfo OrbitNodeStruct",
    "spare": """ObjectPool PoolObject Packages TarnBehaviour UIControlManager ButtonGroup IObserver OnDialogViewReset OnDialogViewSetText OnDialogViewSetIcon OnDialogViewAddChooseText ReturnLookAtValue
        ItemList MissionList ConfigurableIcon4 SetUnRead AudioID IF_Mission InquiryItem OpenNpcId OpenNpcInfoHistoryList ViewIcon LoseCtrl QuestOperation ExecuteWaitTime
        ExecuteLoseCtrl ExecuteQuestOpera CompleteEventList LoadFromArchive ClosenHintID RoleHide CameraUpDownRange MoveDirMode MoveSpeedMode Description RelatedItems
        ItemNeedsDes TriggerEvent Identity FormerName EventID XOffset Yoffset UnCallBack
        ActivityTrigger.PointerDown_EventId AirVent.PushEventID_Air AirVent.PushEventID_NoneAir AlbumTrigger.EventID BasePowerUtilizationEquipment.IsTriggerActiveEventID
        BasePowerUtilizationEquipment.IsInvalidEventID BaseSceneLittleGame.StateChangeEventId BodyScanningGame.GameClosePushEventID CameraZoomLerpArea.ActiveEventID
        DrawingComposite.TipsEventID2 ElectricConsoleGame.OnSceneLoadedPushEventID ElectricPowerEntrance.PowerOnEventID ElectromagneticObject.LadderBoxPlacedLeftPosEventID
        FreightPipelineGame.ArrowShowHideEventID GearSystemInteractiveObject.StatusChangeEventID IncineratorSystem.IsBoxValidEventID ItemGateGame.UseItemEvent LevelRoot.BgmID
        MoveCameraArea.JoinTriggerEvent MoveCameraArea.LeaveTriggerEvent MovieSceneMusic.ExitMusicId MultipleConsoleGame.OnGameStartEventID
        MultipleConsoleGame.OnGameCloseEventID PhoneItem.DialogID PhoneItemDetailView.PushEventID PhoneMessageGameButton.MessageStateEventID
        RobotSkullGameStage.StageCompleteDialogID RotatePasswordLockGame.GameCloseEvent
        SpectrogramGame.SceneChangeEventID SpectrogramGame.SceneLoadCompleteEventID SpectrogramGame.SceneBackEventID
        SpectrogramGame.CanReceiveSepectrumEventID SpectrogramGame.OnOperKeyDownPushEventID SpectrogramGame.OnOperKeyUpPushEventID SpectrogramGame.OnSpectrumInputWrongEventID
        Stairs.Top2BottomBeginEvent Stairs.Top2BottomEndEvent Stairs.Bottom2TopBeginEvent WireSwitchingBrake.SwitchGuideWireEventID""",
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


def leading():
    """Each class with its bases, and with its fields that lead to a row: to which table, and whether they begin with one."""
    bases, fields = {}, defaultdict(dict)
    for file in GAME.rglob("*.cs"):
        at = None
        for line in file.read_text(encoding="utf-8").splitlines():
            if declared := re.match(r"\s*(?:\w+ )*(?:class|record) (\w+)[^:]*(?:: (.*))?", line):
                at = declared[1]
                bases.setdefault(at, set()).update(re.findall(r"\w+", declared[2] or ""))
            elif field := re.search(r"RefersTo<(\w+)Define>.*\] public (?:required )?[\w<>?]+ ([^;{]+)", line):
                for name in field[2].split(","):
                    fields[at][name.split("=")[0].strip()] = field[1], "=" in name
    return bases, fields


def roles(field, statements):
    """What the code does with the state of the event that a field names. Whoever pushes may ask before; nothing known is anything."""
    known = {"IF_Event": "r", "stateChangeIDs": "r", "ChangeStateEvtId": "w", "SuccTriggerEvent": "rw"}.get(field)
    if known:
        return set(known)
    uses = [line for line in statements if re.search(rf"\b{field}\b", line, re.I) and "RefersTo" not in line]
    listens, asks, writes, pushes = (any(re.search(rf"\b(?:{does})\b", line) for line in uses) for does in (
        r"Observe|Attach", r"Get\w*Stat\w*|Is\w*|Has\w*|Map", r"Set\w*|Keep\w*|Tell", r"\w*Push\w*|TriggerEvent\w*"))
    reads = listens or (asks and (writes or not pushes))
    return {role for role, does in (("r", reads), ("w", writes or pushes)) if does} or {"r", "w"}


def wiring():
    """The states that are only written or only read, and the fields that lead to a row and that no template sets."""
    bases, fields = leading()
    code = "\n".join(file.read_text(encoding="utf-8") for file in GAME.rglob("*.cs"))
    statements, numbers = re.split(r"[;\n]", code), set(re.findall(r"\b\d+\b", code))
    to_events = {name.lower() for names in fields.values() for name, (table, _) in names.items() if table == "EventEx"}
    rows, named, placed, known = {}, defaultdict(list), defaultdict(set), {}
    for file in (ROOT / "content").rglob("*.xml"):
        is_table = "tables/EventEx" in file.as_posix()
        for element in ElementTree.parse(file).iter():
            if element.tag == "EventEx" or (is_table and element.tag == "row"):
                rows[element.get("ID")] = element
            kind = element.get("path", "").rpartition("/")[2] if element.tag == "set" else element.tag
            placed[kind].update(name.lower() for name in [*element.keys(), *(child.tag for child in element)])
            for field, value in element.items():
                if field.lower() in to_events:
                    for number in re.findall(r"\d+", value):
                        named[number].append(field)
    keeps = re.compile(r"ID|Name|IF_\w+|InitState|IsNotSaveState|AllStateEnum|\w+CaseStateEnum|MaxTriggerCount|IsLasting")
    states = []
    for number, row in rows.items():
        if not all(keeps.fullmatch(column) for column in row.keys()) or number in numbers:
            continue
        for field in named[number]:
            if field not in known:
                known[field] = roles(field, statements)
        done = set().union(*(known[field] for field in named[number])) | ({"w"} if row.get("InitState") else set())
        is_kept = named[number] != ["SuccTriggerEvent"] and len(named[number]) == 1 and known[named[number][0]] == {"r", "w"}
        states.append((f"{number} ({row.get('Name')})", done == {"r", "w"} and not is_kept, reason(number) or ("kept" if is_kept else None)))

    def family(kind):
        return {kind}.union(*(family(base) for base in bases.get(kind, ()) if base in bases and base != kind))

    heirs = defaultdict(set)
    for kind in placed.keys() & bases.keys():
        for base in family(kind):
            heirs[base].add(kind)
    links = [(f"{kind}.{name}", any(name.lower() in placed[heir] for heir in heirs[kind]), reason(f"{kind}.{name}"))
             for kind, names in sorted(fields.items()) if heirs[kind] for name, (_, has_default) in names.items() if not has_default]
    return states, links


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
states, links = wiring()
census = {"states": states, "fields that lead to a row": links}
if sys.argv[1:] != ["content"]:
    lines, classes = read(sys.argv[1] if len(sys.argv) > 1 else play())
    called, ran = raised(lines)
    names = re.findall(r"const string (\w+)", (GAME / "Core/Bus/GameEvent.cs").read_text(encoding="utf-8"))
    census |= {
        "classes": [(name, hits > 0, reason(name, file)) for (file, name), hits in sorted(classes.items())],
        "event names": [(name, name in ran, reason(name) if name in called else "unraised") for name in names],
        "columns": [(name, is_filled, reason(name.split(".")[1], said=said)) for name, said, is_filled in columns()],
    }
unexplained = 0
for title, all_of_it in census.items():
    missed = defaultdict(list)
    for name, is_met, why in all_of_it:
        if not is_met:
            missed[why or "WITHOUT A REASON"].append(name)
    print(f"\n{sum(is_met for _, is_met, _ in all_of_it)} of {len(all_of_it)} {title} are met. The others:")
    for why, those in sorted(missed.items()):
        print(f"  {why}: {', '.join(those)}")
    unexplained += len(missed["WITHOUT A REASON"])
sys.exit(unexplained > 0)
