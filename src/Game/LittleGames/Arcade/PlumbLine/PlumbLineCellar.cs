namespace Duskwharf;

/// <summary>
/// Builds the cellars of the game from their maps. A letter is a block: # bricks, ~ water, ^ v &lt; &gt; nails, B a boiler, } and {
/// what shoots to the right and to the left, T the tap, @ where the bob comes in. - and | are a track, on which == is a platform
/// and o a saw.
/// </summary>
public sealed class PlumbLineCellar : Component
{
    /// <summary>In the order in which they are played. They have the width of the glass, and stand on its lower edge.</summary>
    public List<string> Maps = [];

    public required Template Bricks, Wall, Water, Nails, Platform, Saw, Gun, Boiler, Tap, HorizontalTrack, VerticalTrack;

    private const float Block = 0.8f, Bottom = -4.2f, TopInset = 0.02f, EndInset = 0.06f;

    private readonly List<SceneObject> built = [];
    private string[] rows = [];
    private float pace;

    /// <summary>Where the bob comes in.</summary>
    public Vector2 Entrance { get; private set; }

    /// <param name="pace">How fast what moves there is, beside its usual speed.</param>
    public void Build(int index, float pace)
    {
        built.ForEach(static thing => thing.Destroy());
        built.ForEach(static thing => thing.Active = false);
        built.Clear();
        (rows, this.pace) = (Values.Words(Maps[index]), pace);
        for (var row = 0; row < rows.Length; row++)
        {
            for (var column = 0; column < rows[row].Length; column++)
                Build(column, row);
        }
    }

    private char At(int column, int row) => row >= 0 && row < rows.Length && column >= 0 && column < rows[row].Length ? rows[row][column] : '#';

    private Vector2 Place(float column, float row) => new((column + 0.5f - rows[0].Length / 2f) * Block, Bottom + (rows.Length - row - 0.5f) * Block);

    private void Build(int column, int row)
    {
        switch (At(column, row))
        {
            case '#': BuildBricks(column, row); break;
            case '~' when column == 0 || At(column - 1, row) != '~': BuildRow(Water, column, row); break;
            case '^': Make(Nails, column, row); break;
            case '>': Turn(column, row, Direction.Right); break;
            case 'v': Turn(column, row, Direction.Down); break;
            case '<': Turn(column, row, Direction.Left); break;
            case '}': Aim(column, row, Direction.Right); break;
            case '{': Aim(column, row, Direction.Left); break;
            case 'B': Make(Boiler, column, row); break;
            case 'T': Make(Tap, column, row); break;
            case '@': Entrance = Object.Position.XY + Place(column, row) - new Vector2(0, Block / 2); break;
            case '=' when At(column - 1, row) != '=': BuildMover(Platform, column, row, width: 2); break;
            case 'o': BuildMover(Saw, column, row, width: 1); break;
            case '.' or '-' or '|' or '=' or '~': break;
            case var unknown: Debugger.LogError($"{Object.Path}: the map that begins with \"{rows[0]}\" has a \"{unknown}\" in row {row + 1}, column {column + 1}, which is no block."); break;
        }
    }

    private int Run(int column, int row, int right, int down)
    {
        var letter = At(column, row);
        var length = 0;
        while (column < rows[0].Length && row < rows.Length && At(column, row) == letter)
            (length, column, row) = (length + 1, column + right, row + down);
        return length;
    }

    // What is walked on is as long as it is level, and what is walked against as high as it is upright: the bob would stumble
    // over the edges of single blocks.
    private void BuildBricks(int column, int row)
    {
        if (column == 0 || At(column - 1, row) != '#')
            BuildRow(Bricks, column, row);
        if (row > 0 && At(column, row - 1) == '#')
            return;
        var height = Run(column, row, 0, 1);
        var wall = Make(Wall, column, row + (height - 1) / 2f);
        wall.Need<BoxShape>().Size = new(Block, height * Block - 2 * TopInset);
    }

    private void BuildRow(Template template, int column, int row)
    {
        var length = Run(column, row, 1, 0);
        var made = Make(template, column + (length - 1) / 2f, row);
        made.Need<SpriteRenderer>().Size = new(length * Block, Block);
        var shape = made.Need<BoxShape>();
        shape.Size = shape.Size with { X = length * Block - 2 * EndInset };
    }

    private void Turn(int column, int row, Direction side) => Make(Nails, column, row).Need<ThornPlatform>().PlatformDirection = side;

    private void Aim(int column, int row, Direction side)
    {
        var gun = Make(Gun, column, row);
        gun.LocalPosition -= new Vector3(Block / 2, Block / 2, 0);
        gun.Need<LaserPlatform>().ShootDirections = [side];
    }

    // Its track is what leads away from it without a gap.
    private void BuildMover(Template template, int column, int row, int width)
    {
        var (left, right, top, bottom) = (column, column + width - 1, row, row);
        while (At(left - 1, row) == '-')
            left--;
        while (At(right + 1, row) == '-')
            right++;
        while (At(column, top - 1) == '|')
            top--;
        while (At(column, bottom + 1) == '|')
            bottom++;
        var half = (width - 1) / 2f;
        for (var at = left; at <= right && top == bottom; at++)
            Make(HorizontalTrack, at, row);
        for (var at = top; at <= bottom && top != bottom; at++)
            Make(VerticalTrack, column + half, at);
        var mover = Make(template, column + half, row);
        var platform = mover.Need<MoveablePlatform>();
        platform.Enabled = false;
        platform.MovePathList = [Place(left + half, bottom), Place(right - half, top)];
        platform.NextPositionIndex = 1;
        platform.Velocity *= pace;
        platform.Enabled = true;
    }

    private SceneObject Make(Template template, float column, float row)
    {
        var made = Templates.Make(template, Object);
        made.LocalPosition = new(Place(column, row), 0);
        built.Add(made);
        return made;
    }
}
