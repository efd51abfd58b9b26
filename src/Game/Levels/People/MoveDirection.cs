/*
 * Tells which way an NPC's path animator faces: left or right.
 */
namespace Duskwharf.LevelEdit;

public enum MoveDirection
{
    Left,
    Right,
}
