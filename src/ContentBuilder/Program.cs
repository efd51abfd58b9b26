using Duskwharf.Building;

if (args is not [var source, var output, var stamp])
{
    Console.Error.WriteLine("usage: ContentBuilder <content folder> <output folder> <stamp file>");
    return 2;
}

Console.OutputEncoding = System.Text.Encoding.UTF8;
var problems = new Builder(source, output).Run();

// Warnings in the compiler's form: editors jump to them, and the game still starts. It is the content test that fails.
foreach (var problem in problems)
    Console.WriteLine($"{Path.GetFullPath(problem.File, Path.GetFullPath(source))}({problem.Line},{problem.Column}): warning DW0001: {problem.Description}");
if (problems.Count == 0)
    File.WriteAllText(stamp, "");
else
    File.Delete(stamp);
return 0;
